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
	Vec2 moved{0}; // how far it has moved since the last frame
	Vec2 start{0};
};

// The input from the player's fingers, mouse and keys. The program reports it as it comes, and so does a test. At the
// beginning of each frame it is passed on: first to the widgets, then to the gestures of the board. Without a
// touchscreen the left mouse button is finger 0.
class Input {
public:
	// Called by the program, or by a test.
	static void Touch(TouchPhase phase, Vec2 position, int finger = 0);
	static void Pointer(Vec2 position); // reports where the mouse is while no button is held
	static void Wheel(float notches);
	static void BackKey(bool isHeld);
	static void Letter(char key);
	// Reports that the key of a lower-case letter goes down or up. The arrows count as W, A, S and D.
	static void Hold(char letter, bool isHeld);
	static void Type(const std::string &text);
	// Reports what an input method has put together so far, and will type when the player confirms it.
	static void Compose(const std::string &text);
	enum class Key { Erase, Delete, Left, Right, Home, End, Submit, SelectAll, Copy, Cut, Paste };
	// With shift held, the keys that move the cursor select what it passes.
	static void Press(Key key, bool isShiftHeld = false);

	// For the text field that has the keyboard. The field sets textPlace to its place on the screen, so that input
	// methods open beside it.
	static Multicast<const std::string &> onText, onComposed;
	static Multicast<Key, bool> onKey;
	static std::optional<Rect> textPlace;
	// Raised when a touch begins, with the object below it, or null.
	static Multicast<const Ref<Object> &> onTouch;

	// For all other code. A touch that has ended is still listed in the frame of its end.
	static const std::vector<::Touch> &Touches();
	static bool IsTouching();
	static Vec2 LastTouchPosition();
	static Vec2 PointerPosition();
	// Whether the player aims at nothing: for a moment no finger was there, and neither mouse nor wheel has moved.
	static bool IsHandAtRest();
	static double Rest(); // seconds since the last touch or turn of the wheel
	// Whether the running code was called because of a touch in this frame.
	static bool IsAnswering();
	// Returns how far the wheel was turned in this frame while no widget took it: 0.1 for a notch. In a window that is
	// higher than the design it is up to three times as much: there is more to see, and nobody has to roll longer for
	// it.
	static float WheelAxis();
	static bool IsBackKeyHeld();
	// Whether the key of this lower-case letter went down in this frame, for developers' tools. For text, listen to
	// onText.
	static bool IsPressed(char letter);
	// Whether the key of this lower-case letter is down, or was for a moment since the last frame.
	static bool IsHeld(char letter);
	// Returns where the player steers with W, A, S and D or the arrows: 1 is right and up, -1 left and down.
	static Vec2 KeyAxes();
	// Lets the fingers that are on the screen now move this component (see TouchListener), whatever they began on.
	static void GiveDragsTo(Component &taker);

	// Passes on what has come in since the last frame. Called by the frame loop.
	static void HandOn();
	// Ends all touches and held keys when the window loses the focus.
	static void LoseFocus();
};
