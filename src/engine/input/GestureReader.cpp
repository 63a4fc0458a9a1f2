#include "engine/input/GestureReader.h"

#include "engine/Time.h"
#include "engine/input/Gestures.h"

#include <algorithm>
#include <cmath>
#include <utility>

Gestures::List Gestures::onTouchStart, Gestures::onTouchUp, Gestures::onSimpleTap, Gestures::onDoubleTap;
Gestures::List Gestures::onSwipeStart, Gestures::onSwipe, Gestures::onSwipeEnd;
Gestures::List Gestures::onPinchIn, Gestures::onPinchOut, Gestures::onPinchEnd;
Gestures::List Gestures::onTouchOverUI;
float Gestures::swipeThreshold = 10;
float Gestures::doubleTapTime = 0.3f;

GestureReader::Finger *GestureReader::Find(int finger)
{
	auto found = std::ranges::find(mFingers, finger, &Finger::number);
	return found == mFingers.end() ? nullptr : &*found;
}

void GestureReader::Begin(int finger, Vec2 position)
{
	mFingers.push_back({finger, position, position});
	const int count = mFingers.size();
	Gestures::onTouchStart.Raise(
		{.fingerIndex = finger, .touchCount = count, .position = position, .startPosition = position});
	if (mFingers.size() < 2)
		return;
	for (std::size_t i = 0; i < mFingers.size(); i++) {
		EndSwipe(mFingers[i]);
		mFingers[i].wasPinching = true;
	}
	mIsPinching = true;
}

void GestureReader::Move(int number, Vec2 position)
{
	Finger *finger = Find(number);
	if (!finger)
		return;
	const Vec2 step = position - finger->position;
	if (mIsPinching) {
		const Vec2 apart = mFingers[1].position - mFingers[0].position;
		finger->position = position;
		return Pinch(apart);
	}
	finger->position = position;
	if (finger->wasPinching)
		return;
	Gesture gesture{.fingerIndex = number, .position = position, .startPosition = finger->start, .deltaPosition = step};
	if (!finger->isSwiping) {
		if (glm::distance(position, finger->start) <= Gestures::swipeThreshold)
			return;
		finger->isSwiping = true;
		Gestures::onSwipeStart.Raise(gesture);
	}
	Gestures::onSwipe.Raise(gesture);
}

void GestureReader::Pinch(Vec2 wasApart)
{
	const Vec2 apart = mFingers[1].position - mFingers[0].position;
	const float wider = glm::length(apart) - glm::length(wasApart);
	const float turned = std::atan2(apart.y, apart.x) - std::atan2(wasApart.y, wasApart.x);
	const Gesture gesture{.touchCount = 2,
		.position = (mFingers[0].position + mFingers[1].position) / 2.f,
		.startPosition = (mFingers[0].start + mFingers[1].start) / 2.f,
		.deltaPinch = std::abs(wider),
		.twistAngle = glm::degrees(std::remainder(turned, 2 * float(M_PI))),
		.twoFingerDistance = glm::length(apart)};
	(wider >= 0 ? Gestures::onPinchOut : Gestures::onPinchIn).Raise(gesture);
}

void GestureReader::EndSwipe(Finger &finger)
{
	if (!std::exchange(finger.isSwiping, false))
		return;
	Gestures::onSwipeEnd.Raise(
		{.fingerIndex = finger.number, .position = finger.position, .startPosition = finger.start});
}

void GestureReader::Tap(const Finger &finger)
{
	const bool isSecond = Time::Real() - mLastTapTime <= Gestures::doubleTapTime &&
						  glm::distance(finger.position, mLastTap) <= 2 * Gestures::swipeThreshold;
	// A third tap is a new first one.
	mLastTapTime = isSecond ? -1e9 : Time::Real();
	mLastTap = finger.position;
	(isSecond ? Gestures::onDoubleTap : Gestures::onSimpleTap)
		.Raise({.fingerIndex = finger.number, .position = finger.position, .startPosition = finger.start});
}

void GestureReader::End(int number, Vec2 position)
{
	if (!Find(number))
		return;
	Find(number)->position = position;
	const int count = mFingers.size();
	Finger finger = *Find(number);
	std::erase_if(mFingers, [&](const Finger &other) { return other.number == number; });
	if (mIsPinching && mFingers.size() < 2) {
		mIsPinching = false;
		Gestures::onPinchEnd.Raise({.fingerIndex = number, .touchCount = count, .position = position});
	}
	if (finger.isSwiping)
		EndSwipe(finger);
	else if (!finger.wasPinching)
		Tap(finger);
	Gestures::onTouchUp.Raise(
		{.fingerIndex = number, .touchCount = count, .position = position, .startPosition = finger.start});
}

void GestureReader::Cancel()
{
	for (Finger &finger : std::exchange(mFingers, {}))
		EndSwipe(finger);
	if (std::exchange(mIsPinching, false))
		Gestures::onPinchEnd.Raise({.touchCount = 2});
}
