#include "board/EdgeScroll.h"

#include "core/GlobalEventManager.h"
#include "core/StraightLines.h"
#include "engine/Camera.h"
#include "engine/Time.h"

namespace {
constexpr Rect InnerView{0.1f, 0.125f, 0.9f, 0.875f};
constexpr double RestingTime = 1 / 3.;
constexpr float Trembling = 0.02f; // of the view; a hand at rest is never quite still
}

void EdgeScroll::HoldAt(Vec2 pixel)
{
	const Vec2 point = Vec2(Camera::ScreenToViewport({pixel, 0}));
	const Vec2 outside = point - Global::IntersectionWithRayFromCenter(InnerView, point);
	const float way = glm::length(outside);
	if (InnerView.Contains(point) || way == 0) {
		mHasBeenInside = true;
		return Pause();
	}
	if (!mHasBeenInside || !(mIsPushing || HasRested(point)))
		return;
	Push(outside / way * glm::clamp(way, 0.06f, 0.16f) * 4.f);
	mIsPushing = true;
}

bool EdgeScroll::HasRested(Vec2 point)
{
	if (glm::distance(point, mRestsAt) > Trembling) {
		mRestsAt = point;
		mSince = Time::Game();
	}
	return Time::Game() - mSince >= RestingTime;
}

void EdgeScroll::Pause()
{
	if (mIsPushing)
		Push(Vec2(0));
	mIsPushing = false;
	mRestsAt = Vec2(-1);
}

void EdgeScroll::End()
{
	Pause();
	mHasBeenInside = false;
}

// Asks CameraHandler to move the view by `way`, as a fraction of the view's size.
void EdgeScroll::Push(Vec2 way)
{
	GlobalEventManager::GetInstance().SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, way);
}
