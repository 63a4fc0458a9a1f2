#include "engine/ui/InputField.h"

#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/TouchBox.h"

#include <cmath>
#include <utility>

DESCRIBE(InputField, label, placeholder, limit)

namespace {
Ref<InputField> focused; // one has the keyboard at a time

// From the middle of a text to the beginning of the character before or after.
std::size_t Before(const std::string &text, std::size_t place)
{
	while (place > 0 && (text[--place] & 0xc0) == 0x80) {
	}
	return place;
}

std::size_t After(const std::string &text, std::size_t place)
{
	while (place < text.size() && (text[++place] & 0xc0) == 0x80) {
	}
	return std::min(place, text.size());
}
}

void InputField::OnCreated()
{
	if (!GetObject().Get<Collider>())
		GetObject().Add<TouchBox>();
	if (!label)
		label = GetObject().GetBelow<Label>(true);
	if (label)
		label->hasMarkup = false;
	Show();
}

void InputField::OnDisabled()
{
	SetFocus(false);
}

void InputField::SetText(std::string text)
{
	mText = std::move(text);
	mCursor = mText.size();
	Show();
}

void InputField::SetFocus(bool hasFocus)
{
	if (std::exchange(mHasFocus, hasFocus) == hasFocus)
		return;
	if (hasFocus) {
		if (focused)
			focused->SetFocus(false);
		focused = *this;
		Input::onText.Add(Bind<&InputField::Typed>(this));
		Input::onKey.Add(Bind<&InputField::Pressed>(this));
		Input::onTouch.Add(Bind<&InputField::Touched>(this));
	} else {
		focused = nullptr;
		Input::onText.Remove(Bind<&InputField::Typed>(this));
		Input::onKey.Remove(Bind<&InputField::Pressed>(this));
		Input::onTouch.Remove(Bind<&InputField::Touched>(this));
	}
	Show();
}

void InputField::TouchClicked()
{
	SetFocus(true);
}

void InputField::Touched(const Ref<Object> &object)
{
	if (object != Ref<Object>(GetObject()))
		SetFocus(false);
}

void InputField::OnFrame()
{
	const bool shows = mHasFocus && std::fmod(Time::Real(), 1.0) < 0.5;
	if (std::exchange(mShowsCursor, shows) != shows)
		Show();
}

void InputField::Typed(const std::string &text)
{
	const std::string wanted = mText.substr(0, mCursor) + text + mText.substr(mCursor);
	if (limit > 0 && TextLength(wanted) > limit)
		return;
	mText = wanted;
	mCursor += text.size();
	Show();
	onChanged.Raise(mText);
}

void InputField::Pressed(Input::Key key)
{
	const std::string before = mText;
	switch (key) {
	case Input::Key::Erase: {
		const std::size_t from = Before(mText, mCursor);
		mText.erase(from, mCursor - from);
		mCursor = from;
		break;
	}
	case Input::Key::Delete:
		mText.erase(mCursor, After(mText, mCursor) - mCursor);
		break;
	case Input::Key::Left:
		mCursor = Before(mText, mCursor);
		break;
	case Input::Key::Right:
		mCursor = After(mText, mCursor);
		break;
	case Input::Key::Home:
		mCursor = 0;
		break;
	case Input::Key::End:
		mCursor = mText.size();
		break;
	case Input::Key::Submit:
		SetFocus(false);
		onSubmitted.Raise(mText);
		return;
	}
	Show();
	if (mText != before)
		onChanged.Raise(mText);
}

void InputField::Show()
{
	if (label)
		label->SetText(
			mHasFocus ? mText.substr(0, mCursor) + (mShowsCursor ? "|" : " ") + mText.substr(mCursor) : mText);
	if (placeholder)
		placeholder->SetActive(mText.empty() && !mHasFocus);
}
