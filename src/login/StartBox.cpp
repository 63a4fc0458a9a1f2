#include "login/StartBox.h"

#include "config/PreRunManager.h"
#include "config/enLanguage.h"
#include "ui/UIMessageBoxSgl.h"

namespace {
std::string Text(int id)
{
	return PreRunManager::GetInstance().GetText(id);
}
}

void startBox::Tell(int text, int button, OnEventCallBack callback, bool hasClose)
{
	UIMessageBoxSgl::Open({.mMessageBoxType = enMessageBoxType::enType_OK,
							  .mTitle = Text(enLanguage::KEY_GIFT_AD_6_NAME),
							  .mContent = Text(text),
							  .mMidBtnDes = Text(button),
							  .mShowClose = hasClose},
		std::move(callback));
}

void startBox::Ask(int text, int left, int right, OnEventCallBack callback, bool hasClose, enMessageBoxHarm harm)
{
	UIMessageBoxSgl::Open({.mMessageBoxType = enMessageBoxType::enType_YES_NO,
							  .mTitle = Text(enLanguage::KEY_GIFT_AD_6_NAME),
							  .mContent = Text(text),
							  .mLeftBtnDes = Text(left),
							  .mRightBtnDes = Text(right),
							  .mShowClose = hasClose,
							  .mHasToBeAnswered = true,
							  .mHarm = harm},
		std::move(callback));
}

void startBox::AskToLeave(OnEventCallBack callback, bool hasClose)
{
	Ask(enLanguage::KEY_STR_1180, startText::Stay, startText::Leave, std::move(callback), hasClose,
		enMessageBoxHarm::Right);
}

bool startBox::IsOpen(const OnEventCallBack &callback)
{
	Ref<UIMessageBoxScript> box = UIMessageBoxSgl::GetOpen();
	return box && box->Callback() == callback;
}
