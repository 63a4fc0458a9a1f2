#include "ui/ChoiceBoxScript.h"

#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "ui/ButtonColor.h"

DESCRIBE(ChoiceBoxScript, mBtnArray, mBtnLabelArray, mTitle, mCloseBtnObj, OnLeftBtnEvent, OnRightBtnEvent,
	OnMidBtnEvent, OnCloseEvent)

void ChoiceBoxScript::Open(const MessageBoxData &data, OnEventCallBack callback)
{
	mType = data.mMessageBoxType;
	onEventCallBack = std::move(callback);
	mTitle->SetText(data.mTitle);
	mCloseBtnObj->SetActive(data.mShowClose);
	const bool isNotice = mType == enMessageBoxType::enType_OK || mType == enMessageBoxType::enType_CANCEL;
	const std::string *words[] = {&data.mLeftBtnDes, &data.mMidBtnDes, &data.mRightBtnDes};
	for (std::size_t i = 0; i < mBtnArray.size(); i++) {
		mBtnArray[i]->SetActive(isNotice == (i == 1));
		mBtnLabelArray.at(i)->SetText(*words[i]);
	}
	// Green is for accepting: a box that can only be cancelled has no green button.
	SetButtonColor(*mBtnArray[1]->Get<Sprite>(), *mBtnLabelArray[1],
		mType == enMessageBoxType::enType_CANCEL ? ButtonColor::Honey : ButtonColor::Green);
	ShowBody(data);
}

void ChoiceBoxScript::OnMidBtnEvent()
{
	Answer(mType == enMessageBoxType::enType_CANCEL ? enClickType::enType_NO : enClickType::enType_YES);
}
