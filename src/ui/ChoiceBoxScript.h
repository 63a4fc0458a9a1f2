#pragma once

#include "engine/Component.h"
#include "ui/MessageBoxData.h"

#include <vector>

class Label;

// The base class of message boxes with a body of their own. It has the title, the close button, and one or two answer
// buttons.
class ChoiceBoxScript : public Component {
public:
	void Open(const MessageBoxData &data, OnEventCallBack callback);

	virtual void OnLeftBtnEvent() { Answer(enClickType::enType_NO); }
	virtual void OnRightBtnEvent() { Answer(enClickType::enType_YES); }
	void OnMidBtnEvent();
	virtual void OnCloseEvent() { Answer(enClickType::enType_NO); }

protected:
	virtual void ShowBody(const MessageBoxData &data) = 0;
	void Answer(enClickType type) const { onEventCallBack(type); }

private:
	// Filled in by the template. The first two have the left, the middle and the right button.
	std::vector<Ref<Object>> mBtnArray;
	std::vector<Ref<Label>> mBtnLabelArray;
	Ref<Label> mTitle;
	Ref<Object> mCloseBtnObj;

	enMessageBoxType mType = enMessageBoxType::enType_YES_NO;
	OnEventCallBack onEventCallBack;

	DESCRIBED(ChoiceBoxScript, Component)
};
