#pragma once

#include "engine/Component.h"
#include "ui/MessageBoxData.h"

#include <vector>

class Label;

// The box on the screen: it shows a question or a notice, and reports what the player presses. It closes by itself only
// when nobody waits for the answer, or by its close button; see UIMessageBoxSgl.
class UIMessageBoxScript : public Component {
public:
	void Open(const MessageBoxData &messageBoxData, OnEventCallBack callback);
	const OnEventCallBack &Callback() const { return onEventCallBack; }

	void OnLeftBtnEvent() { Answer(enClickType::enType_NO); }
	void OnRightBtnEvent() { Answer(enClickType::enType_YES); }
	void OnMidBtnEvent();
	void OnCloseEvent();

private:
	void Answer(enClickType type);

	// Filled in by the template: left, middle, right, with a price, and the pair that offers more of something.
	std::vector<Ref<Object>> mBtnArray;
	std::vector<Ref<Label>> mBtnLabelArray; // of the first three
	Ref<Label> mTitle;
	Ref<Label> mContent;
	Ref<Object> mCloseBtnObj;

	enMessageBoxType mType = enMessageBoxType::enType_YES_NO;
	OnEventCallBack onEventCallBack;

	DESCRIBED(UIMessageBoxScript, Component)
};
