#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/Math.h"
#include "engine/ui/TouchListener.h"

#include <optional>

// Beside a panel with a region: its content can be moved under that region with a finger or the wheel. It glides on
// when the finger lets go and springs back when the content has gone too far. The region keeps its place on the screen
// however the content is moved.
class ScrollView : public Component {
public:
	bool isHorizontal = false;
	bool isVertical = true;

	// How far the content has been moved, as the panel's place.
	Vec2 Position() const;
	void SetPosition(Vec2 position);
	// Back to the beginning of the content: its top left corner lies in that of the region.
	void ResetPosition();
	// Glides to a place and ends exactly there; also while the view is disabled. The handler is called at the end, at
	// once when it is there already, and not when something else moves the view meanwhile.
	void SpringTo(Vec2 position, Handler<> atEnd = {});

	// From the drag areas and the wheel.
	void DragBegan();
	void Drag(Vec2 pixels);
	void DragEnded();
	void Roll(float notches);

protected:
	void OnAnimate() override;

private:
	Rect Content() const;
	// The move that would bring the content back within its limits.
	Vec2 Excess() const;
	Vec2 Allowed(Vec2 movement) const;
	void Move(Vec2 by);

	bool mIsDragging = false;
	Vec2 mSpeed{0, 0};
	Vec2 mDragged{0, 0}; // in this frame
	std::optional<Vec2> mTarget;
	Handler<> mAtEnd;

	DESCRIBED(ScrollView, Component)
};

// Touches on this object move a scroll view: the nearest one above, or the one that is set.
class DragArea : public Component, public TouchListener {
public:
	Ref<ScrollView> view;

	void TouchDragStarted() override;
	void TouchDragged(Vec2 pixels) override;
	void TouchDragEnded() override;

protected:
	void OnCreated() override;

private:
	Ref<ScrollView> View() const;

	DESCRIBED(DragArea, Component)
};
