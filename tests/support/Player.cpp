#include "support/Player.h"

#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/World.h"
#include "engine/draw/Window.h"
#include "engine/input/Touches.h"
#include "engine/ui/Label.h"
#include "engine/ui/TouchCamera.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

namespace {
constexpr float FrameTime = 1 / 30.f;
}

Player::Player()
{
	ThisDevice().SetScreenSize(Window::DesignSize);
	World::SetInput(Input::HandOn);
}

void Player::Pass(float seconds)
{
	for (float passed = 0; passed < seconds - FrameTime / 2; passed += FrameTime)
		World::Frame(FrameTime);
}

bool Player::PassUntil(const std::function<bool()> &holds, float longest)
{
	for (float passed = 0; passed < longest; passed += FrameTime) {
		if (holds())
			return true;
		World::Frame(FrameTime);
	}
	return holds();
}

bool Player::Sees(std::string_view path) const
{
	return bool(FindObject(path));
}

Object &Player::Find(std::string_view path) const
{
	Ref<Object> found = FindObject(path);
	if (!found)
		throw std::runtime_error("the player sees no " + std::string(path));
	return *found;
}

std::string Player::Read(std::string_view path) const
{
	Ref<Label> label = Find(path).GetBelow<Label>();
	if (!label)
		throw std::runtime_error("there is no text on " + std::string(path));
	return label->Text();
}

Vec2 Player::PlaceOf(std::string_view path) const
{
	const Object &object = Find(path);
	auto camera = std::ranges::find_if(
		Camera::All(), [&](const Camera *camera) { return camera->layers.mask >> object.GetLayer() & 1; });
	if (camera == Camera::All().end())
		throw std::runtime_error("no camera sees " + std::string(path));
	const Vec2 middle = Widget::AreaOfAll(object).Centre();
	const Vec2 place = Vec2((*camera)->WorldToScreen(object.ToWorld({middle, 0})));
	const Ref<Object> touched = TouchCamera::Find(place).object;
	if (touched && !touched->IsBelow(object) && !object.IsBelow(*touched))
		throw std::runtime_error(touched->Name() + " lies over " + std::string(path));
	return place;
}

void Player::Hold(std::string_view path, float seconds)
{
	Press(PlaceOf(path));
	Pass(seconds);
	Release();
}

void Player::Roll(std::string_view path, float notches)
{
	Input::Pointer(PlaceOf(path));
	Input::Wheel(notches);
	Pass(FrameTime);
}

void Player::Press(Vec2 position)
{
	mFinger = position;
	Input::Touch(TouchPhase::Began, position);
	Pass(FrameTime);
}

void Player::MoveTo(Vec2 position, int frames)
{
	const Vec2 start = mFinger;
	for (int frame = 1; frame <= frames; frame++) {
		mFinger = start + (position - start) * (float(frame) / frames);
		Input::Touch(TouchPhase::Moved, mFinger);
		Pass(FrameTime);
	}
}

void Player::Release()
{
	Input::Touch(TouchPhase::Ended, mFinger);
	Pass(FrameTime);
}

void Player::Click(Vec2 position)
{
	Press(position);
	Release();
}

void Player::Drag(Vec2 from, Vec2 to)
{
	Press(from);
	MoveTo(to);
	Release();
}

void Player::Type(const std::string &text)
{
	Input::Type(text);
	Pass(FrameTime);
}

void Player::SavePicture(const std::string &file) const
{
	static std::unique_ptr<Window> window;
	if (const Vec2 screen = ThisDevice().ScreenSize(); !window || window->Size() != screen)
		window = Window::Open({.width = int(screen.x), .height = int(screen.y), .isHeadless = true});
	Camera::CollectAll();
	const std::vector<Camera *> &cameras = Camera::All();
	Camera::PaintAll(window->Begin(cameras.empty() ? Color{0, 0, 0, 1} : cameras.front()->background));
	window->Show();
	std::filesystem::create_directories(std::filesystem::path(file).parent_path());
	window->SavePicture(file);
}
