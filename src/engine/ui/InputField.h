#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/input/Touches.h"
#include "engine/ui/TouchListener.h"

#include <string>

class Label;

// A line that the player types into. A click gives it the keyboard, a touch elsewhere takes it away.
class InputField : public Component, public TouchListener {
public:
	Ref<Label> label;        // by default the first one below
	Ref<Object> placeholder; // shows while there is no text
	int limit = 0;           // of characters; 0: none

	Multicast<const std::string &> onChanged, onSubmitted;

	const std::string &Text() const { return mText; }
	void SetText(std::string text);
	void SetFocus(bool hasFocus);
	bool HasFocus() const { return mHasFocus; }

	void TouchClicked() override;

protected:
	void OnCreated() override;
	void OnDisabled() override;
	void OnFrame() override;

private:
	void Touched(const Ref<Object> &object);
	void Typed(const std::string &text);
	void Pressed(Input::Key key);
	void Show();

	std::string mText;
	std::size_t mCursor = 0; // in bytes
	bool mHasFocus = false;
	bool mShowsCursor = false;

	DESCRIBED(InputField, Component)
};
