#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <functional>

class TouchListener;

// One finger on a widget, from its beginning to its end. It calls all listeners on the touched object (see
// TouchListener), and for drags also the nearest list above.
class WidgetTouch {
public:
	// Begins a touch: finds what lies at the position, and presses it.
	explicit WidgetTouch(Vec2 position);

	const Ref<Object> &Touched() const { return mObject; }
	// Returns false when the touch also belongs to the board.
	bool IsForWidgetsOnly() const { return mIsLate || (mObject && mKeepsTouch); }

	void Move(Vec2 position);
	void End();
	// Ends the touch without a click, though the finger was not lifted.
	void Cancel();
	// Gives the drags to another component from now on, in place of the list above.
	void GiveDragsTo(Component &taker);

	// Makes the second tap of a double click do nothing here. To be called when a button stays but now does something
	// else, or when a button on the board disappears and uncovers what is behind it. A window that opens under the
	// finger needs no such call.
	static void AskAnew();
	// Whether the click that is being handled follows others at the same place so quickly that the player cannot have
	// seen what they did. Many quick clicks on a price count as one.
	static bool IsInHaste();

	// Gives a turn of the wheel to the nearest list at the position. Returns false when no widget lies there.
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
	bool mIsLate = false; // the second tap of a double click whose target has gone; no widget is notified
};
