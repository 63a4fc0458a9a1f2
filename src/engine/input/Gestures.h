#pragma once

#include "engine/Handler.h"
#include "engine/Math.h"

// The argument of gesture listeners. Positions are pixels from the bottom left of the view.
struct Gesture {
	int fingerIndex = 0;
	int touchCount = 1;
	Vec2 position{0};
	Vec2 startPosition{0};
	Vec2 deltaPosition{0};
	float deltaPinch = 0; // positive both when the fingers part and when they meet
	float twistAngle = 0; // degrees
	float twoFingerDistance = 0;
	bool isLifted = false; // whether a swipe ended because the finger was lifted, not because it was interrupted
};

// Touches of the board, recognised as taps, swipes and pinches. A touch that a widget keeps to itself (see TouchCamera)
// only raises onTouchOverUI. A second tap close by in time and place is a double tap instead of a tap.
class Gestures {
public:
	using List = Multicast<const Gesture &>;

	static List onTouchStart, onTouchUp, onSimpleTap, onDoubleTap;
	static List onTouchDown; // raised in each further frame while the finger is down
	static List onSwipeStart, onSwipe, onSwipeEnd;
	static List onPinchIn, onPinchOut, onPinchEnd;
	static List onTouchOverUI;

	// A finger that moves further than this makes no tap.
	static float swipeThreshold; // pixels
	static float doubleTapTime;  // seconds
	static bool isUIWidgetMode;  // has no effect: nothing reads it
};
