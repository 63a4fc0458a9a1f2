#include "tilemap/CameraHandler.h"

#include "core/GlobalEventManager.h"
#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/PerRun.h"
#include "engine/Time.h"
#include "engine/draw/Window.h"
#include "engine/input/Gestures.h"
#include "engine/input/Touches.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/TouchCamera.h"

#include <algorithm>
#include <limits>
#include <utility>

DESCRIBE(CameraHandler, ZoomBounds_Min, ZoomBounds_Max, cam, mTopLeft, mBottomRight, BoundsMinX, BoundsMaxX, BoundsMinZ,
	BoundsMaxZ)

namespace {
constexpr float ZoomSpeedTouch = 0.01f;
constexpr float ZoomSpeedMouse = 4;
constexpr int MaxFocusFrames = 15;
constexpr float UprightView = 1.6f;  // upright screens would otherwise show only three cells side by side
constexpr float NoticedWay = 0.5f;   // cells; after a longer way, something else lies under a finger
constexpr float ReactionTime = 0.5f; // seconds until somebody who has aimed at something sees that it moves
constexpr float FlingTime = 0.33f;
constexpr float FlingSteps = 2; // a fling is this many times as long as the finger's way in its last frame

// The size to which the player has zoomed, on whatever map; 0 when he never has.
PerRun<float> chosenSize = 0;

// Returns how far an interval must move to lie within a longer one. If it does not fit, it comes to lie in the middle.
float WayInside(float low, float high, float lowest, float highest)
{
	if (high - low > highest - lowest)
		return (lowest + highest - low - high) / 2;
	return std::max(lowest - low, 0.f) + std::min(highest - high, 0.f);
}
}

void CameraHandler::OnCreated()
{
	mFirstSeenGround = SeenGround();
	mUsualSize = cam->orthographicSize;
	cam->orthographicSize = OwnSize();
	Gestures::onSwipeStart.Add(Bind<&CameraHandler::OnDragStart>(this));
	Gestures::onSwipe.Add(Bind<&CameraHandler::OnDrag>(this));
	Gestures::onSwipeEnd.Add(Bind<&CameraHandler::OnDragEnd>(this));
	Gestures::onPinchIn.Add(Bind<&CameraHandler::OnPinchIn>(this));
	Gestures::onPinchOut.Add(Bind<&CameraHandler::OnPinchOut>(this));
	Gestures::onPinchEnd.Add(Bind<&CameraHandler::OnPinchEnd>(this));
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_EDIT_MAP_CAMERA_FOCUS_ON, Bind<&CameraHandler::HandleMapEditCameraFocusEvent>(this));
}

// Adapts the size of the view to the screen. Returns false when the screen has the same size as before.
bool CameraHandler::FitScreen()
{
	const Vec2 screen = ThisDevice().ScreenSize();
	if (std::exchange(mScreen, screen) == screen)
		return false;
	const float shape = screen.x < screen.y ? UprightView : 1;
	const float change = shape / std::exchange(mShape, shape);
	cam->orthographicSize *= change;
	if (const Ref<ZoomTween> zoom = GetObject().Get<ZoomTween>()) {
		zoom->from *= change;
		zoom->to *= change;
	}
	cam->orthographicSize /= std::exchange(mNearer, 1);
	mNearer = std::min(1.f, FarthestSize() / cam->orthographicSize);
	cam->orthographicSize *= mNearer;
	return true;
}

float CameraHandler::OwnSize() const
{
	return chosenSize > 0 ? *chosenSize : mUsualSize;
}

// The largest size at which nothing beyond the map is seen.
float CameraHandler::LargestSize() const
{
	if (!mTopLeft || !mBottomRight)
		return std::numeric_limits<float>::max();
	const Vec3 map = glm::abs(mTopLeft->Position() - mBottomRight->Position());
	const Vec2 seen = SeenGround();
	return cam->orthographicSize * std::min(map.x / seen.x, map.z / seen.y);
}

// A large screen shows more of the map, with cells that are no smaller than on a screen of the design's height.
float CameraHandler::FarthestSize() const
{
	return std::min(ZoomBounds_Max * std::max(mShape, mScreen.y / Window::DesignSize.y), LargestSize());
}

// Called when the screen's size has changed. The edge of the map may push the view away then. When the screen has its
// former size again, the view shows again what it showed before.
void CameraHandler::KeepSight()
{
	if (const std::optional<Sight> guided = mGuided)
		return GlideOnMap(guided->place, guided->size, 0);
	Object &self = GetObject();
	if (self.Position() != mPushedTo)
		mChosen = self.Position();
	self.SetPosition(mChosen);
	MoveBy(Vec3(0));
	mPushedTo = self.Position();
}

void CameraHandler::SetTapwellAction(bool bEnable)
{
	if (m_CameraLocked && bEnable)
		LeadFor(0); // the tutorial or film that had locked the view is over
	m_CameraLocked = !bEnable;
	if (m_CameraLocked)
		mWanted.reset();
	m_bEnabledDrag &= bEnable;
	m_IsPinching = false;
}

bool CameraHandler::CheckPointInScreen(const Camera &camera, Vec3 place)
{
	const Vec2 point(camera.WorldToViewport(place));
	return glm::clamp(point, 0.f, 1.f) == point;
}

std::array<Vec3, 4> CameraHandler::GetCameraFovPositionByDistance(const Camera &camera, float distance)
{
	const auto corner = [&](float x, float y) { return camera.ViewportToWorld({x, y, distance}); };
	return {corner(0, 1), corner(1, 1), corner(0, 0), corner(1, 0)};
}

void CameraHandler::OnFrame()
{
	if (FitScreen())
		KeepSight();
	if (!m_CameraLocked)
		ZoomCamera(Input::WheelAxis(), ZoomSpeedMouse, Input::PointerPosition());
	if (mWanted && Input::IsHandAtRest())
		GlideTo(*std::exchange(mWanted, std::nullopt));
	if (mReturns && !m_CameraLocked && mGlideFrames == 0 && !HasSlippedAway() && Input::IsHandAtRest() &&
		!mIsKeptNear())
		ZoomBack(Vec3(0));
	const float untilThere = mLed > 0 && mGlideFrames > 0 ? Time::Delta() : 0;
	LeadFor(std::max(mLed - Time::Delta(), untilThere));
	if (mGlideFrames > 0) {
		mGlideFrames--;
		MoveBy(mGlideStep);
	}
}

// Sets mLed. Until it is over, the buttons over the blocks cannot be touched, as they move with the view.
void CameraHandler::LeadFor(float seconds)
{
	const bool wasLed = std::exchange(mLed, seconds) > 0;
	if (wasLed == (mLed > 0))
		return;
	if (const Ref<TouchCamera> buttons = GetObject().Get<TouchCamera>())
		buttons->SetEnabled(wasLed);
}

void CameraHandler::OnDragStart(const Gesture &gesture)
{
	if (gesture.fingerIndex != 0)
		return;
	m_bEnabledDrag = !m_CameraLocked && !(isTaken && isTaken(gesture.startPosition));
	lastPanPosition = gesture.startPosition;
}

void CameraHandler::OnDrag(const Gesture &gesture)
{
	if (m_bEnabledDrag && gesture.fingerIndex == 0)
		PanCamera(gesture.position);
}

void CameraHandler::OnDragEnd(const Gesture &gesture)
{
	if (!m_bEnabledDrag || gesture.fingerIndex != 0)
		return;
	m_bEnabledDrag = false;
	const Vec2 step = gesture.position - lastPanPosition;
	PanCamera(gesture.position);
	if (step != Vec2(0) && gesture.touchCount < 2)
		Fling(step);
}

void CameraHandler::Fling(Vec2 step)
{
	const Vec3 start = GetObject().LocalPosition();
	PanCamera(lastPanPosition + FlingSteps * step);
	auto &fling = GetObject().GetOrAdd<PositionTween>();
	fling.from = start;
	fling.to = GetObject().LocalPosition();
	fling.duration = FlingTime;
	fling.method = TweenMethod::EaseOut;
	fling.Restart();
}

void CameraHandler::Pinch(const Gesture &gesture, int direction)
{
	if (m_CameraLocked || !m_bEnabledPinch || gesture.touchCount != 2)
		return;
	if (!std::exchange(m_IsPinching, true))
		m_PinchCenterPos = gesture.position;
	ZoomCamera(direction * gesture.deltaPinch, ZoomSpeedTouch, m_PinchCenterPos);
}

void CameraHandler::ZoomCamera(float offset, float speed, Vec2 zoomPos)
{
	if (offset == 0)
		return;
	Stop();
	const Vec3 before = GroundUnder(zoomPos);
	const float nearest = ZoomBounds_Min * mShape;
	const float farthest = std::max(nearest, FarthestSize());
	cam->orthographicSize = std::clamp(cam->orthographicSize - offset * speed, nearest, farthest);
	mNearer = 1;
	chosenSize = cam->orthographicSize / mShape;
	mReturns = false;
	MoveBy(before - GroundUnder(zoomPos));
}

void CameraHandler::ReturnToOwnSize(std::function<bool()> isKeptNear)
{
	constexpr float noticed = 0.99f;
	const float size = mGuided ? mGuided->size * mShape : cam->orthographicSize; // when the view has arrived
	mReturns |= size < noticed * std::min(OwnSize() * mShape, FarthestSize());
	mIsKeptNear = std::move(isKeptNear);
}

// Zooms out, and moves the view by `way` over the ground at the same time. Panels that the player has opened since the
// tutorial stay open.
void CameraHandler::ZoomBack(Vec3 way)
{
	constexpr float wayTime = 0.7f;
	Object &self = GetObject();
	const Vec3 start = self.LocalPosition();
	self.SetPosition(self.Position() + way);
	const Vec3 goal = self.LocalPosition();
	self.SetLocalPosition(start);
	const auto closesPanels = std::exchange(onLeaves, nullptr);
	GlideOnMap(goal, OwnSize(), wayTime);
	onLeaves = closesPanels;
}

void CameraHandler::PanCamera(Vec2 newPanPosition)
{
	Stop();
	MoveBy(GroundUnder(std::exchange(lastPanPosition, newPanPosition)) - GroundUnder(newPanPosition));
}

// Ends all that the view does by itself, before a touch or something else moves it.
void CameraHandler::Stop()
{
	mGlideFrames = 0;
	mWanted.reset();
	LeadFor(0);
	mGuided.reset();
	Destroy(GetObject().Get<PositionTween>());
	Destroy(GetObject().Get<ZoomTween>());
}

void CameraHandler::HandleMapEditCameraFocusEvent(const Target &target)
{
	const Vec2 *way = std::get_if<Vec2>(&target);
	const bool isPushed = way && (*way == Vec2(0) || Input::IsTouching()); // pushed by something carried to the edge
	if (isPushed && !m_CameraLocked)
		GlideTo(target);
	else
		Show(target);
}

void CameraHandler::Show(const Target &target)
{
	if (m_CameraLocked)
		return;
	if (!Input::IsTouching() && (Input::IsAnswering() || Input::IsHandAtRest()))
		GlideTo(target);
	else
		mWanted = target;
}

void CameraHandler::GlideTo(const Target &target)
{
	const Vec3 middle = GroundAt(Vec2(0.5f));
	Vec3 goal = middle;
	if (const Vec2 *offset = std::get_if<Vec2>(&target))
		goal = GroundAt(Vec2(0.5f) + *offset);
	else if (const Ref<Object> object = std::get<Ref<Object>>(target))
		goal = GroundAt(Vec2(cam->WorldToViewport(object->Position())));
	const bool isToObject = std::holds_alternative<Ref<Object>>(target);
	if (onLeaves && isToObject && !CheckPointInScreen(*cam, goal))
		onLeaves();
	if (mReturns && isToObject)
		return ZoomBack(goal - middle);
	Stop();
	mGlideStep = (goal - middle) / float(MaxFocusFrames);
	mGlideFrames = goal == middle ? 0 : MaxFocusFrames;
	if (!Input::IsTouching() && glm::distance(goal, middle) > NoticedWay)
		LeadFor(ReactionTime);
}

void CameraHandler::GlideOnMap(Vec3 localPosition, float orthographicSize, float seconds)
{
	FitScreen();
	Object &self = GetObject();
	const Vec3 start = self.LocalPosition();
	const float startSize = std::exchange(cam->orthographicSize, std::min(orthographicSize * mShape, FarthestSize()));
	self.SetLocalPosition({Vec2(localPosition), start.z});
	MoveBy(Vec3(0));
	const Vec3 goal = self.LocalPosition();
	self.SetLocalPosition(start);
	cam->orthographicSize = startSize;
	MoveCameraToTarget(goal, orthographicSize, seconds);
	mGuided = Sight{localPosition, orthographicSize};
	if (seconds > 0) // with 0 the view only adapts to another screen
		mReturns = false;
}

void CameraHandler::MoveCameraToTarget(Vec3 localPosition, float orthographicSize, float seconds)
{
	Stop();
	if (onLeaves && seconds > 0) // with 0 the view stays, and only adapts to another screen
		onLeaves();
	FitScreen();
	const float size = orthographicSize * mShape;
	mNearer = std::min(1.f, FarthestSize() / size);
	auto &way = GetObject().GetOrAdd<PositionTween>();
	way.from = GetObject().LocalPosition();
	way.to = {Vec2(localPosition), way.from.z}; // z stays, so that the AudioListener below stays near the ground
	auto &zoom = GetObject().GetOrAdd<ZoomTween>();
	zoom.from = cam->orthographicSize;
	zoom.to = size * mNearer;
	if (seconds > 0)
		LeadFor(std::max(seconds, ReactionTime));
	for (Tween *tween : {static_cast<Tween *>(&way), static_cast<Tween *>(&zoom)}) {
		tween->duration = seconds;
		tween->method = TweenMethod::EaseInOut;
		tween->Restart();
	}
}

Vec3 CameraHandler::GroundAt(Vec2 viewportPoint) const
{
	return cam->ViewportToRay(viewportPoint).OnGround().value_or(Vec3(0));
}

Vec3 CameraHandler::GroundUnder(Vec2 pixel) const
{
	return GroundAt(Vec2(Camera::ScreenToViewport({pixel, 0})));
}

Vec2 CameraHandler::SeenGround() const
{
	const auto [topLeft, topRight, bottomLeft, bottomRight] = GetCameraFovPositionByDistance(*cam, 0);
	const Vec3 size = glm::abs(topRight - bottomLeft);
	return {size.x, size.z};
}

// Keeps the camera within its bounds, in scenes without markers. The less ground it sees, the farther it may go.
void CameraHandler::CheckBorder2()
{
	if (BoundsMinX >= BoundsMaxX || BoundsMinZ >= BoundsMaxZ)
		return;
	const Vec2 room = glm::max(mFirstSeenGround - SeenGround(), 0.f) / 3.f;
	Vec3 place = GetObject().Position();
	place.x = std::clamp(place.x, BoundsMinX - 2 * room.x, BoundsMaxX + room.x);
	place.z = std::clamp(place.z, BoundsMinZ - 2 * room.y, BoundsMaxZ + room.y);
	GetObject().SetPosition(place);
}

// Moves the view, but not beyond the markers.
void CameraHandler::MoveBy(Vec3 way)
{
	Object &self = GetObject();
	self.SetPosition(self.Position() + way);
	if (!mTopLeft || !mBottomRight)
		return CheckBorder2();
	const Vec3 corner = GroundAt({0, 0}), opposite = GroundAt({1, 1});
	const Vec3 low = glm::min(corner, opposite), high = glm::max(corner, opposite);
	const Vec3 lowest = glm::min(mTopLeft->Position(), mBottomRight->Position());
	const Vec3 highest = glm::max(mTopLeft->Position(), mBottomRight->Position());
	self.SetPosition(self.Position() + Vec3(WayInside(low.x, high.x, lowest.x, highest.x), 0,
										   WayInside(low.z, high.z, lowest.z, highest.z)));
}
