#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/Math.h"
#include "engine/ui/TouchListener.h"

// For an object with a panel that has a region: lets a finger or the wheel move the panel's content under that region,
// wherever on the list the finger is. It glides on when the finger lets go, and springs back when the content has gone
// too far, or has become shorter. However the panel is moved, its region keeps its place on the screen.
class ScrollView : public Component, public TouchListener {
public:
	bool isHorizontal = false;
	bool isVertical = true;

	// Returns the panel's place in its parent.
	Vec2 Position() const;
	void SetPosition(Vec2 position);
	// Returns the place nearest to this one at which the content lies within its limits.
	Vec2 Within(Vec2 position) const;
	// Goes back to the beginning of the content, with its top left corner at the region's.
	void ResetPosition();
	// Glides to a position and ends exactly there, even while the view is disabled; see Spring for the handler.
	void SpringTo(Vec2 position, Handler<> atEnd = {});
	// Lets a finger that is already on the screen move the content from now on, as if it had begun here.
	void FollowTouch();

	void TouchDragStarted() override;
	void TouchDragged(Vec2 pixels) override;
	void TouchDragEnded() override;
	bool TakesDragsBelow() const override { return true; }
	void WheelRolled(float notches) override;

protected:
	void OnCreated() override;
	void OnDisabled() override;
	void OnAnimate() override;

private:
	// How the content moves. Still: only SetPosition and SpringTo move it, even beyond its limits. Dragging: it follows
	// a finger. Free: it glides on after the finger has let go, or springs back within its limits.
	enum class State { Still, Dragging, Free };

	// Returns the move that would bring the content back within its limits, after it has moved by `moved`.
	Vec2 Excess(Vec2 moved = {0, 0}) const;
	Vec2 Allowed(Vec2 movement) const;
	void Move(Vec2 by);
	void TakeOver(State state);
	void Stop();

	State mState = State::Still;
	Vec2 mRest{0, 0}; // the region's offset before a move; content that fits into the region comes back there
	Vec2 mSpeed{0, 0};
	Vec2 mDragged{0, 0}; // how far a finger has moved the content in this frame

	DESCRIBED(ScrollView, Component)
};

// Drags that begin here or below move a scroll view elsewhere: the one that is set, or the nearest above.
class DragArea : public Component, public TouchListener {
public:
	Ref<ScrollView> view;

	void TouchDragStarted() override;
	void TouchDragged(Vec2 pixels) override;
	void TouchDragEnded() override;
	bool TakesDragsBelow() const override { return true; }
	void WheelRolled(float notches) override;

protected:
	void OnCreated() override;

private:
	Ref<ScrollView> View() const;

	DESCRIBED(DragArea, Component)
};
