#include "ui/UIMessageBoxScript.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "ui/UIMessageBoxSgl.h"

DESCRIBE(UIMessageBoxScript, mBtnArray, mBtnLabelArray, mTitle, mContent, mCloseBtnObj, OnLeftBtnEvent, OnRightBtnEvent,
	OnMidBtnEvent, OnCloseEvent)

void UIMessageBoxScript::Open(const MessageBoxData &messageBoxData, OnEventCallBack callback)
{
	mType = messageBoxData.mMessageBoxType;
	onEventCallBack = std::move(callback);
	mTitle->SetText(messageBoxData.mTitle);
	mContent->SetText(messageBoxData.mContent);
	mCloseBtnObj->SetActive(messageBoxData.mShowClose);

	enum Place { Left, Middle, Right };
	const bool isNotice = mType == enMessageBoxType::enType_OK || mType == enMessageBoxType::enType_CANCEL;
	for (std::size_t i = 0; i < mBtnArray.size(); i++)
		mBtnArray[i]->SetActive(isNotice ? i == Middle : i == Left || i == Right);
	mBtnLabelArray.at(Left)->SetText(messageBoxData.mLeftBtnDes);
	mBtnLabelArray.at(Middle)->SetText(messageBoxData.mMidBtnDes);
	mBtnLabelArray.at(Right)->SetText(messageBoxData.mRightBtnDes);
	if (Ref<Animator> animator = GetObject().Get<Animator>())
		animator->Play("OpenWindow");
}

void UIMessageBoxScript::OnMidBtnEvent()
{
	Answer(mType == enMessageBoxType::enType_CANCEL ? enClickType::enType_NO : enClickType::enType_YES);
}

void UIMessageBoxScript::OnCloseEvent()
{
	UIMessageBoxSgl::Hidden();
}

void UIMessageBoxScript::Answer(enClickType type)
{
	if (onEventCallBack)
		onEventCallBack(type);
	else
		UIMessageBoxSgl::Hidden();
}
