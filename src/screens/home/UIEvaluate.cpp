#include "screens/home/UIEvaluate.h"

#include "config/LocManager.h"
#include "config/TextOf.h"
#include "core/BuildSystemConfig.h"
#include "core/GlobalEventManager.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/Web.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "login/StartDocument.h"

DESCRIBE(UIEvaluateItem, mValue, OnClickEvent)
DESCRIBE(UIEvaluate, mContentLabel, mInput, mEvaluateItemArray, mComment, mOK, mStore, mCommentBtn, OnLikeEvent,
	OnSumbitEvent, OnCloseClick)
DESCRIBE(UIEvaluateSgl, Open)

namespace {
constexpr int Question = 26, Thanks = 29; // numbers of texts

// Sends the rating, even when the window closes meanwhile.
Routine Send(GlobalEventManager &, std::string address, WebForm form)
{
	const WebAnswer answer = co_await WebPost(address, form);
	LogInfo("the player's rating: " + (answer.error.empty() ? answer.text : answer.error));
}
}

void UIEvaluateItem::SetLit(bool isLit)
{
	mValue->SetActive(isLit);
}

void UIEvaluateSgl::Open()
{
	if (const Ref<UIEvaluate> window = UIWindowSgl::Open())
		window->SetDisplay();
}

void UIEvaluate::SetDisplay()
{
	if (mIsComment)
		return;
	mContentLabel->SetText(TextOf(Question));
	mContentLabel->GetObject().SetActive(true);
	for (const Ref<Object> &part : {mComment, mOK, mStore})
		part->SetActive(false);
	for (const Ref<UIEvaluateItem> &star : mEvaluateItemArray) {
		star->SetLit(false);
		star->onClickStarEvent = Bind<&UIEvaluate::HandleClickStar>(this);
	}
	mInput->SetText("");
}

void UIEvaluate::HandleClickStar(Object &star)
{
	if (mIsComment)
		return;
	mStarCnt = TryReadInt(star.Name()).value_or(0);
	for (int i = 0; i < int(mEvaluateItemArray.size()); i++)
		mEvaluateItemArray[i]->SetLit(i <= mStarCnt);
	const bool isBest = mStarCnt + 1 >= int(mEvaluateItemArray.size());
	mContentLabel->GetObject().SetActive(false);
	mStore->SetActive(isBest);
	mComment->SetActive(!isBest);
	mOK->SetActive(!isBest);
}

void UIEvaluate::OnLikeEvent()
{
	if (const auto &start = *startDocument::accepted; start && !start->app_rate_url.empty())
		ThisDevice().OpenAddress(start->app_rate_url);
	OnCloseClick();
}

void UIEvaluate::OnSumbitEvent()
{
	if (std::exchange(mIsComment, true))
		return;
	mComment->SetActive(false);
	mCommentBtn->SetActive(false);
	mContentLabel->SetText(TextOf(Thanks));
	mContentLabel->GetObject().SetActive(true);
	if (const std::string address = startDocument::FeedbackUrl(); !address.empty())
		Send(GlobalEventManager::GetInstance(), address,
			{{"rate", ToText(mStarCnt + 1)}, {"lang", LocManager::GetInstance().GetCurLangStr()},
				{"comment", mInput->Text()}, {"version", BuildSystemConfig::BUILD_VERSION}});
}

void UIEvaluate::OnCloseClick()
{
	UIEvaluateSgl::PopHidden();
}
