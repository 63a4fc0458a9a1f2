#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <functional>

class TouchListener;

// One finger on a widget, from its beginning to its end. Everything on the touched object that listens hears of it (see
// TouchListener), and of its drags also the nearest list above.
class WidgetTouch {
public:
	// Finds what lies there and presses it.
	explicit WidgetTouch(Vec2 position);

	const Ref<Object> &Touched() const { return mObject; }
	// Whether the touch belongs to a widget alone, or to the board as well.
	bool IsForWidgetsOnly() const { return mIsLate || (mObject && mKeepsTouch); }

	void Move(Vec2 position);
	void End();
	// Ends the touch without a click, though the finger was not lifted.
	void Cancel();
	// Another component hears the drags from now on, in place of the list above.
	void GiveDragsTo(Component &taker);

	// To be called when a button stays but now does something else, or when one on the board goes and uncovers what is
	// behind it: so the second tap of a double click does nothing there. A window that opens under the finger needs no
	// such call.
	static void AskAnew();
	// During a click: whether it follows others at the same place so quickly that the player cannot have seen what they
	// did. Many quick clicks on a price count as one.
	static bool IsInHaste();

	// The wheel turns over a list, or whatever lies there. False when that is no widget.
	static bool Roll(Vec2 position, float notches);

private:
	using Call = std::function<void(TouchListener &)>;
	void TellOfDrag(const Call &call) const;
	void Finish(bool isClick);

	Ref<Object> mObject;
	Ref<Component> mDragTaker;
	Vec2 mStart;
	Vec2 mPosition;
	bool mKeepsTouch = false;
	bool mIsDragging = false;
	bool mIsLate = false; // the second tap on what has gone; nobody hears of it
};
