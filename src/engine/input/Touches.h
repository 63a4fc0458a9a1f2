#pragma once

#include "engine/Handler.h"
#include "engine/Math.h"

#include <optional>
#include <string>
#include <vector>

class Component;
class Object;

enum class TouchPhase { Began, Moved, Ended, Resting };

// One finger on the screen. Positions are pixels from the bottom left of the view.
struct Touch {
	int finger = 0;
	TouchPhase phase = TouchPhase::Began;
	Vec2 position{0};
	Vec2 moved{0}; // since the last frame
	Vec2 start{0};
};

// What the player's fingers, mouse and keys do. The window puts it in as it comes, a test as it likes; the frame loop
// hands it on at the beginning of a frame: first to the widgets, then to the gestures of the board. Without a
// touchscreen the left mouse button is finger 0.
class Input {
public:
	// From the window or a test.
	static void Touch(TouchPhase phase, Vec2 position, int finger = 0);
	static void Pointer(Vec2 position); // the mouse moves without a button
	static void Wheel(float notches);
	static void BackKey(bool isHeld);
	static void Letter(char key);
	// A key with a small letter goes down or up. The arrows count as W, A, S and D.
	static void Hold(char letter, bool isHeld);
	static void Type(const std::string &text);
	// What an input method has put together so far and will type when the player agrees.
	static void Compose(const std::string &text);
	enum class Key { Erase, Delete, Left, Right, Home, End, Submit, SelectAll, Copy, Cut, Paste };
	// With shift held, the keys that move the cursor select what it passes.
	static void Press(Key key, bool isShiftHeld = false);

	// For the field that has the keyboard. It says where on the screen it is, so that input methods open beside it.
	static Multicast<const std::string &> onText, onComposed;
	static Multicast<Key, bool> onKey;
	static std::optional<Rect> textPlace;
	// A touch begins, on this object or on none.
	static Multicast<const Ref<Object> &> onTouch;

	// For everybody else. A touch that ended is still listed in the frame of its end.
	static const std::vector<::Touch> &Touches();
	static bool IsTouching();
	static Vec2 LastTouchPosition();
	static Vec2 PointerPosition();
	// Whether the player aims at nothing: for a moment no finger was there, and the mouse has not moved.
	static bool IsHandAtRest();
	// Whether what happens now is the answer to a touch of this frame.
	static bool IsAnswering();
	// In this frame: 0.1 for a notch of the wheel where no widget lies under the pointer. In a window that is higher
	// than the design it is up to three times as much: there is more to see, and nobody has to roll longer for it.
	static float WheelAxis();
	static bool IsBackKeyHeld();
	// Whether the key with this small letter went down, for developers' tools. Whoever wants text listens to onText.
	static bool IsPressed(char letter);
	// Whether that key is down, or was for a moment since the last frame.
	static bool IsHeld(char letter);
	// Where the player steers with W, A, S and D or the arrows: 1 is right and up, -1 left and down.
	static Vec2 KeyAxes();
	// The fingers that are on the screen now move this component (see TouchListener), whatever they began on.
	static void GiveDragsTo(Component &taker);

	// The frame loop's step.
	static void HandOn();
	// Ends what is under way when the window loses the focus.
	static void LoseFocus();
};
