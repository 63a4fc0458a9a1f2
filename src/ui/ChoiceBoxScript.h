#pragma once

#include "engine/Component.h"
#include "ui/MessageBoxData.h"

#include <vector>

class Label;

// What the boxes with a body of their own have in common: title, closing button, and one or two answers below.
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
	// Filled in by the template: left, middle and right.
	std::vector<Ref<Object>> mBtnArray;
	std::vector<Ref<Label>> mBtnLabelArray;
	Ref<Label> mTitle;
	Ref<Object> mCloseBtnObj;

	enMessageBoxType mType = enMessageBoxType::enType_YES_NO;
	OnEventCallBack onEventCallBack;

	DESCRIBED(ChoiceBoxScript, Component)
};
