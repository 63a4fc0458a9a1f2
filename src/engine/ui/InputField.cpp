#include "engine/ui/InputField.h"

#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/TouchBox.h"

#include <algorithm>
#include <cmath>
#include <utility>

DESCRIBE(InputField, label, placeholder, limit, changed)

namespace {
Ref<InputField> focused; // the field that has the keyboard, if any

// Return where the character before a place in a text begins, and where the one after that place ends.
std::size_t Before(const std::string &text, std::size_t place)
{
	while (place > 0 && (text[--place] & 0xc0) == 0x80) {
	}
	return place;
}

std::size_t After(const std::string &text, std::size_t place)
{
	while (place < text.size() && (text[++place] & 0xc0) == 0x80) {
	}
	return std::min(place, text.size());
}
}

void InputField::OnCreated()
{
	if (!GetObject().Get<Collider>())
		GetObject().Add<TouchBox>();
	if (!label)
		label = GetObject().GetBelow<Label>(true);
	if (label)
		label->hasMarkup = false;
	Show();
}

void InputField::OnDisabled()
{
	SetFocus(false);
}

void InputField::SetText(std::string text)
{
	mText = std::move(text);
	MoveCursor(mText.size());
}

void InputField::SetFocus(bool hasFocus)
{
	if (std::exchange(mHasFocus, hasFocus) == hasFocus)
		return;
	if (hasFocus) {
		if (focused)
			focused->SetFocus(false);
		focused = *this;
		Input::onText.Add(Bind<&InputField::Typed>(this));
		Input::onComposed.Add(Bind<&InputField::Composed>(this));
		Input::onKey.Add(Bind<&InputField::Pressed>(this));
		Input::onTouch.Add(Bind<&InputField::Touched>(this));
	} else {
		focused = nullptr;
		Input::onText.Remove(Bind<&InputField::Typed>(this));
		Input::onComposed.Remove(Bind<&InputField::Composed>(this));
		Input::onKey.Remove(Bind<&InputField::Pressed>(this));
		Input::onTouch.Remove(Bind<&InputField::Touched>(this));
		Input::textPlace.reset();
		mComposed.clear();
	}
	MoveCursor(mCursor);
}

void InputField::TouchPressed(bool isPressed)
{
	if (isPressed && mHasFocus && label)
		MoveCursor(PlaceUnderFinger());
}

void InputField::TouchClicked()
{
	if (mHasFocus)
		return;
	SetFocus(true);
	TouchPressed(true);
}

void InputField::TouchDragged(Vec2)
{
	if (mHasFocus && label)
		MoveCursor(PlaceUnderFinger(), true);
}

void InputField::Touched(const Ref<Object> &object)
{
	if (object != Ref<Object>(GetObject()))
		SetFocus(false);
}

void InputField::MoveCursor(std::size_t place, bool isSelecting)
{
	mCursor = std::min(place, mText.size());
	if (!isSelecting)
		mOtherEnd = mCursor;
	Show();
}

void InputField::Replace(const std::string &text)
{
	const std::string before = mText.substr(0, Begin()), after = mText.substr(End());
	const int room = limit - TextLength(before) - TextLength(after);
	const std::string added = limit > 0 ? TextStart(text, std::max(room, 0)) : text;
	const std::string old = std::exchange(mText, before + added + after);
	MoveCursor(before.size() + added.size());
	if (mText != old)
		onChanged.Raise(mText);
	changed.Call();
}

void InputField::Typed(const std::string &text)
{
	mComposed.clear();
	Replace(text);
}

void InputField::Composed(const std::string &text)
{
	if (!text.empty() && mCursor != mOtherEnd)
		Replace("");
	mComposed = text;
	Show();
}

void InputField::Pressed(Input::Key key, bool isShiftHeld)
{
	if (!mComposed.empty())
		return; // these keys belong to the input method
	const bool hasSelection = mCursor != mOtherEnd;
	switch (key) {
	case Input::Key::Erase:
	case Input::Key::Delete:
		if (!hasSelection)
			mOtherEnd = key == Input::Key::Erase ? Before(mText, mCursor) : After(mText, mCursor);
		return Replace("");
	case Input::Key::Left:
		return MoveCursor(hasSelection && !isShiftHeld ? Begin() : Before(mText, mCursor), isShiftHeld);
	case Input::Key::Right:
		return MoveCursor(hasSelection && !isShiftHeld ? End() : After(mText, mCursor), isShiftHeld);
	case Input::Key::Home:
		return MoveCursor(0, isShiftHeld);
	case Input::Key::End:
		return MoveCursor(mText.size(), isShiftHeld);
	case Input::Key::SelectAll:
		MoveCursor(0);
		return MoveCursor(mText.size(), true);
	case Input::Key::Copy:
	case Input::Key::Cut:
		if (!hasSelection)
			return;
		ThisDevice().SetClipboard(Selected());
		if (key == Input::Key::Cut)
			Replace("");
		return;
	case Input::Key::Paste: {
		std::string text = ValidText(ThisDevice().Clipboard());
		std::ranges::replace_if(text, [](char letter) { return letter >= 0 && letter < ' '; }, ' ');
		return Replace(text);
	}
	case Input::Key::Submit:
		SetFocus(false);
		onSubmitted.Raise(mText);
	}
}

std::size_t InputField::PlaceUnderFinger() const
{
	return mShownFrom + label->PlaceAt(Input::LastTouchPosition()).byte;
}

std::vector<TextLayout::Place> InputField::ShowPart(const std::string &whole)
{
	label->SetText(whole);
	std::vector<TextLayout::Place> places = label->Places();
	// The label begins left of the field's middle, and may reach as far to the right of it.
	const float room = -2 * label->GetObject().LocalPosition().x;
	const bool isOneLine = places.front().top.y == places.back().top.y;
	if (room <= 0 || !isOneLine || places.back().top.x - places.front().top.x <= room) {
		mShownFrom = 0;
		return places;
	}
	// Characters that are not shown, such as a carriage return, have no position.
	const auto placeOf = [&](std::size_t byte) {
		return std::ranges::lower_bound(places.begin(), places.end() - 1, byte, {}, &TextLayout::Place::byte);
	};
	const auto fits = [&](auto from, auto to) { return to->top.x - from->top.x <= room; };
	const auto cursor = placeOf(mHasFocus ? mCursor + mComposed.size() : 0);
	auto from = std::min(placeOf(mShownFrom), cursor);
	while (!fits(from, cursor))
		from++;
	while (from != places.begin() && fits(from - 1, places.end() - 1))
		from--;
	auto to = cursor;
	while (to + 1 != places.end() && fits(from, to + 1))
		to++;
	mShownFrom = from->byte;
	label->SetText(whole.substr(from->byte, to->byte - from->byte));
	places = label->Places();
	for (TextLayout::Place &place : places)
		place.byte += mShownFrom;
	return places;
}

void InputField::Show()
{
	if (label) {
		mPlaces = ShowPart(mText.substr(0, mCursor) + mComposed + mText.substr(mCursor));
		if (!mHasFocus)
			mPlaces.clear();
	}
	if (placeholder)
		placeholder->SetActive(mText.empty() && !mHasFocus);
}

void InputField::OnLate()
{
	if (!mHasFocus || !label)
		return;
	const Rect area = label->LocalArea();
	const float top = mPlaces.front().top.y, bottom = mPlaces.back().top.y - label->FontSize();
	for (const Camera *camera : Camera::All()) {
		if (!(camera->layers.mask >> GetObject().GetLayer() & 1))
			continue;
		const Vec3 low = camera->WorldToScreen(label->GetObject().ToWorld({area.left, bottom, 0}));
		const Vec3 high = camera->WorldToScreen(label->GetObject().ToWorld({area.right, top, 0}));
		Input::textPlace = Rect{low.x, low.y, high.x, high.y};
	}
}

// Draws what lies below the letters: the selection, the line under what an input method is composing, and the cursor.
void InputField::OnDraw(const DrawContext &context)
{
	if (!mHasFocus || !label)
		return;
	const float size = label->FontSize();
	const Placement at = context.Standing(label->GetObject());
	auto fill = [&](const Rect &area, float alpha) {
		const Color color{label->color.r, label->color.g, label->color.b, alpha * context.alpha};
		context.list.AddArea(context.order, at, area, {.color = color, .clip = context.clip});
	};
	const std::size_t composedEnd = mCursor + mComposed.size();
	for (std::size_t i = 0; i < mPlaces.size(); i++) {
		const auto [byte, top] = mPlaces[i];
		if (byte == composedEnd && std::fmod(Time::Real(), 1.0) < 0.5)
			fill({top.x - size / 20, top.y - size, top.x + size / 20, top.y}, 1);
		if (i + 1 == mPlaces.size() || mPlaces[i + 1].top.y != top.y)
			continue;
		const float right = mPlaces[i + 1].top.x;
		if (byte >= Begin() && byte < End())
			fill({top.x, top.y - size, right, top.y}, 0.3f);
		if (byte >= mCursor && byte < composedEnd)
			fill({top.x, top.y - size, right, top.y - size * 0.93f}, 1);
	}
}
