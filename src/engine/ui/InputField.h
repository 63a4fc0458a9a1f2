#pragma once

#include "engine/Binding.h"
#include "engine/Handler.h"
#include "engine/draw/TextLayout.h"
#include "engine/input/Touches.h"
#include "engine/ui/TouchListener.h"

#include <string>
#include <vector>

class Label;

// A text that the player types. A click gives it the keyboard and puts the cursor there, a drag selects, a touch
// elsewhere takes the keyboard away. Of a text that is longer than its room, the part around the cursor is shown. What
// an input method puts together stands underlined at the cursor until it is typed.
class InputField : public Component, public TouchListener {
public:
	Ref<Label> label;        // by default the first label below this object
	Ref<Object> placeholder; // shows while there is no text
	int limit = 0;           // the greatest number of characters; 0: no limit

	Binding changed;
	Multicast<const std::string &> onChanged, onSubmitted;

	const std::string &Text() const { return mText; }
	void SetText(std::string text);
	void SetFocus(bool hasFocus);
	bool HasFocus() const { return mHasFocus; }
	std::string Selected() const { return mText.substr(Begin(), End() - Begin()); }

	void TouchPressed(bool isPressed) override;
	void TouchClicked() override;
	void TouchDragged(Vec2 pixels) override;

protected:
	void OnCreated() override;
	void OnDisabled() override;
	void OnLate() override;
	void OnDraw(const DrawContext &context) override;

private:
	void Touched(const Ref<Object> &object);
	void Typed(const std::string &text);
	void Composed(const std::string &text);
	void Pressed(Input::Key key, bool isShiftHeld);

	std::size_t Begin() const { return std::min(mCursor, mOtherEnd); }
	std::size_t End() const { return std::max(mCursor, mOtherEnd); }
	void MoveCursor(std::size_t place, bool isSelecting = false);
	// Replaces the selection by a text, as far as there is room for it.
	void Replace(const std::string &text);
	void Show();
	// Shows as much of a text as there is room for, around the cursor. Returns the places in it where the cursor can
	// stand.
	std::vector<TextLayout::Place> ShowPart(const std::string &whole);
	std::size_t PlaceUnderFinger() const;

	std::string mText;
	std::string mComposed;
	std::size_t mCursor = 0;    // a place in mText, in bytes
	std::size_t mOtherEnd = 0;  // the other end of the selection; equal to mCursor when nothing is selected
	std::size_t mShownFrom = 0; // the first byte that the label shows
	bool mHasFocus = false;
	std::vector<TextLayout::Place> mPlaces; // where the cursor can stand, while the field has the keyboard

	DESCRIBED(InputField, Component)
};
