#pragma once

#include "engine/Handler.h"
#include "windows/UIWindowSgl.h"

class Button;
class InputField;
enum class enClickType;

using OnInputEventCallBack = Handler<enClickType, const std::string &>;

// A box in which the player writes the words that are sent with his link. The callback must close it.
class UIShareMessageScript : public Component {
public:
	void Open(OnInputEventCallBack callback, const std::string &strDes);

protected:
	void OnCreated() override;

private:
	void ChangeInputValue(const std::string &text);
	void OnSubmitClick(const std::string &);
	void OnLeftBtnClick();
	void OnRightBtnClick();
	void OnClickEvent();
	void SetLeftBtn(bool bIsClick);

	// Filled in by the template.
	Ref<InputField> mInput;
	Ref<Button> mLeftBtn; // restores the default words

	OnInputEventCallBack onEventCallBack;

	DESCRIBED(UIShareMessageScript, Component)
};

class UIShareMessageSgl : public UIWindowSgl<UIShareMessageSgl, UIShareMessageScript> {
public:
	static void Open(OnInputEventCallBack callback, const std::string &strDes);

	DESCRIBED(UIShareMessageSgl, WindowOpener)
};
