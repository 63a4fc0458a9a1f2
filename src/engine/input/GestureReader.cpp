#include "engine/input/GestureReader.h"

#include "engine/Guard.h"
#include "engine/PerRun.h"
#include "engine/Time.h"
#include "engine/input/Gestures.h"

#include <algorithm>
#include <cmath>
#include <utility>

Gestures::List Gestures::onTouchStart, Gestures::onTouchUp, Gestures::onSimpleTap, Gestures::onDoubleTap;
Gestures::List Gestures::onTouchDown;
Gestures::List Gestures::onSwipeStart, Gestures::onSwipe, Gestures::onSwipeEnd;
Gestures::List Gestures::onPinchIn, Gestures::onPinchOut, Gestures::onPinchEnd;
Gestures::List Gestures::onTouchOverUI;
float Gestures::swipeThreshold = 10;
float Gestures::doubleTapTime = 0.3f;
bool Gestures::isUIWidgetMode = false;

namespace {
const bool gesturesBeginAnew = [] {
	OnRunEnd([] {
		for (Gestures::List *list :
			{&Gestures::onTouchStart, &Gestures::onTouchDown, &Gestures::onTouchUp, &Gestures::onSimpleTap,
				&Gestures::onDoubleTap, &Gestures::onSwipeStart, &Gestures::onSwipe, &Gestures::onSwipeEnd,
				&Gestures::onPinchIn, &Gestures::onPinchOut, &Gestures::onPinchEnd, &Gestures::onTouchOverUI})
			list->Clear();
	});
	return true;
}();

// An exception in a listener does not keep the next gesture back.
void Raise(Gestures::List &list, const Gesture &gesture)
{
	Guard(nullptr, "a gesture", [&] { list.Raise(gesture); });
}
}

GestureReader::Finger *GestureReader::Find(int finger)
{
	auto found = std::ranges::find(mFingers, finger, &Finger::number);
	return found == mFingers.end() ? nullptr : &*found;
}

Gesture GestureReader::GestureOf(const Finger &finger) const
{
	return {.fingerIndex = finger.number,
		.touchCount = std::max(1, int(mFingers.size())),
		.position = finger.position,
		.startPosition = finger.start};
}

void GestureReader::Begin(int finger, Vec2 position)
{
	mFingers.push_back({finger, position, position});
	Raise(Gestures::onTouchStart, GestureOf(mFingers.back()));
	if (mFingers.size() < 2)
		return;
	mIsPinching = true;
	for (Finger &other : mFingers) {
		other.wasPinching = true;
		EndSwipe(other);
	}
}

bool GestureReader::Swipes(Finger &finger)
{
	if (finger.wasPinching || finger.isSwiping)
		return finger.isSwiping;
	finger.isSwiping = glm::distance(finger.position, finger.start) > Gestures::swipeThreshold;
	if (finger.isSwiping)
		Raise(Gestures::onSwipeStart, GestureOf(finger));
	return finger.isSwiping;
}

void GestureReader::Move(int number, Vec2 position)
{
	Finger *finger = Find(number);
	if (!finger)
		return;
	const Vec2 wasApart = mIsPinching ? mFingers[1].position - mFingers[0].position : Vec2(0);
	const Vec2 step = position - std::exchange(finger->position, position);
	if (mIsPinching)
		return Pinch(wasApart);
	if (!Swipes(*finger))
		return;
	Gesture gesture = GestureOf(*finger);
	gesture.deltaPosition = step;
	Raise(Gestures::onSwipe, gesture);
}

void GestureReader::Pinch(Vec2 wasApart)
{
	const Finger &one = mFingers[0], &other = mFingers[1];
	const Vec2 apart = other.position - one.position;
	if (apart == wasApart)
		return;
	const float wider = glm::length(apart) - glm::length(wasApart);
	const float turned = std::atan2(apart.y, apart.x) - std::atan2(wasApart.y, wasApart.x);
	const Gesture gesture{.touchCount = int(mFingers.size()),
		.position = (one.position + other.position) / 2.f,
		.startPosition = (one.start + other.start) / 2.f,
		.deltaPinch = std::abs(wider),
		.twistAngle = glm::degrees(std::remainder(turned, 2 * float(M_PI))),
		.twoFingerDistance = glm::length(apart)};
	Raise(wider >= 0 ? Gestures::onPinchOut : Gestures::onPinchIn, gesture);
}

void GestureReader::EndSwipe(Finger &finger, bool isLifted)
{
	Gesture gesture = GestureOf(finger);
	gesture.isLifted = isLifted;
	if (std::exchange(finger.isSwiping, false))
		Raise(Gestures::onSwipeEnd, gesture);
}

void GestureReader::Tap(const Finger &finger)
{
	const bool isSecond = Time::Real() - mLastTapTime <= Gestures::doubleTapTime &&
						  glm::distance(finger.position, mLastTap) <= 2 * Gestures::swipeThreshold;
	// A third tap counts as the first of a new double tap.
	mLastTapTime = isSecond ? -1e9 : Time::Real();
	mLastTap = finger.position;
	Raise(isSecond ? Gestures::onDoubleTap : Gestures::onSimpleTap, GestureOf(finger));
}

void GestureReader::End(int number, Vec2 position)
{
	if (!Find(number))
		return;
	if (mIsPinching)
		Move(number, position);
	Finger finger = *Find(number);
	finger.position = position;
	const Gesture lifted = GestureOf(finger);
	std::erase_if(mFingers, [number](const Finger &other) { return other.number == number; });
	if (mIsPinching && mFingers.size() < 2) {
		mIsPinching = false;
		Raise(Gestures::onPinchEnd, lifted);
	}
	// A quick flick may begin and end within one frame.
	if (Swipes(finger))
		EndSwipe(finger, true);
	else if (!finger.wasPinching)
		Tap(finger);
	Raise(Gestures::onTouchUp, lifted);
}

void GestureReader::Rest()
{
	for (const Finger &finger : std::vector(mFingers))
		if (!finger.isNew)
			Raise(Gestures::onTouchDown, GestureOf(finger));
	for (Finger &finger : mFingers)
		finger.isNew = false;
}

void GestureReader::Cancel()
{
	for (Finger &finger : std::exchange(mFingers, {}))
		EndSwipe(finger);
	if (std::exchange(mIsPinching, false))
		Raise(Gestures::onPinchEnd, {.touchCount = 2});
}
