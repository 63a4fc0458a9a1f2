#pragma once

#include "engine/Math.h"

#include <vector>

struct Gesture;

// Recognises gestures in the touches that lie on no widget.
class GestureReader {
public:
	void Begin(int finger, Vec2 position);
	void Move(int finger, Vec2 position);
	void End(int finger, Vec2 position);
	// Called at the end of a frame: raises onTouchDown for the fingers that are still there.
	void Rest();
	// Ends a running swipe or pinch where it is. Nothing was lifted, so there is no tap.
	void Cancel();

private:
	struct Finger {
		int number;
		Vec2 start;
		Vec2 position;
		bool isNew = true;
		bool isSwiping = false;
		bool wasPinching = false; // a finger that has pinched makes no taps and swipes any more
	};

	Finger *Find(int finger);
	Gesture GestureOf(const Finger &finger) const;
	// Whether the finger swipes. Begins its swipe if it has just moved too far for a tap.
	bool Swipes(Finger &finger);
	void EndSwipe(Finger &finger, bool isLifted = false);
	void Pinch(Vec2 wasApart);
	void Tap(const Finger &finger);

	std::vector<Finger> mFingers; // the first two of them pinch
	bool mIsPinching = false;
	Vec2 mLastTap{0};
	double mLastTapTime = -1e9;
};
