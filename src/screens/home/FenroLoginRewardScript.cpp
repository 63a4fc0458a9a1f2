#include "screens/home/FenroLoginRewardScript.h"

#include "config/CommonTexts.h"
#include "config/GameItem.h"
#include "config/ItemFactory.h"
#include "config/PlayerFactory.h"
#include "config/TextOf.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/Ledger.h"
#include "model/PlayerSystem.h"
#include "ui/InfoShowSgl.h"
#include "ui/UITextureInfo.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(FenroLoginRewardItemScript, mReceiveBtnObj, mSpriteBg, mReceivedObj, mLabelDay, mEffectObj, mTweenRotation,
	mTextureIcon, mLabelValue)
DESCRIBE(FenroLoginRewardScript, Open, OpenTask, mFenroLoginRewardItems, OnLoginRewardClick, OnRewardDesClick)

namespace {
constexpr int ForSomeDays = 63290;
constexpr int DayOfWorker = 5; // its present is a bee that stays for some days
constexpr char Claim[] = "login reward";
}

void FenroLoginRewardItemScript::SetDisplay(int day, bool isReceived, bool isCurrent, bool isReached)
{
	const bool isDue = isReached && !isReceived, isTaken = isReached && isReceived;
	mLabelDay->SetText(Format(TextOf(CommonText::DayNumber), day));
	mSpriteBg->SetSprite(isCurrent ? "card_gift" : "panel_white");
	mReceivedObj->SetActive(isTaken);
	mTextureIcon->GetObject().Get<Widget>()->SetAlpha(isTaken ? 0.5f : 1);
	mLabelValue->SetAlpha(isTaken ? 0.5f : 1);
	mReceiveBtnObj->SetActive(isDue);
	mEffectObj->SetActive(isDue);
	mTweenRotation->RunWhile(isDue);
	const auto &row = PlayerFactory::GetInstance().GetSevenDayAwardItem(day);
	// A day can give an item for the bag as well as gold and the like. There is room for one: the item, which is rarer.
	const std::string inBag = row && !row->mLoginRewared.empty() ? "2#" + row->mLoginRewared : "";
	const auto things = ItemFactory::GetInstance().CSVStringToItemList(!inBag.empty() ? inBag
																	   : row          ? row->mClientRewared
																					  : "");
	mTextureIcon->GetObject().SetActive(!things.empty());
	mLabelValue->GetObject().SetActive(!things.empty());
	if (things.empty())
		return;
	if (things[0].itemData)
		mTextureIcon->SetDisplay(things[0].itemData->mUIArtID);
	mLabelValue->SetText(inBag.empty() ? ToText(things[0].Count) : Format(TextOf(ForSomeDays), things[0].Count));
}

void FenroLoginRewardScript::OpenTask(const Days &data)
{
	// The server gives all presents up to today at once, so a window from yesterday has to show today's as well.
	if (UIRootCacheManager::GetFuncNoCreate<FenroLoginRewardScript>())
		return Open(data);
	UIRootCacheManager::DoRemoveTask(enFuncName_FenroLoginReward);
	UIRootCacheManager::OpenTask(enFuncName_FenroLoginReward, [=] { Open(data); });
}

void FenroLoginRewardScript::Open(const Days &data)
{
	const Ref<FenroLoginRewardScript> window = data ? UIRootCacheManager::GetFunc<FenroLoginRewardScript>() : nullptr;
	if (!window)
		return;
	window->mData = data;
	window->Show();
}

void FenroLoginRewardScript::Show()
{
	const int reached = mData->iHaveLoginDays;
	for (int day = 1; day <= int(mFenroLoginRewardItems.size()); day++)
		mFenroLoginRewardItems[day - 1]->SetDisplay(
			day, std::ranges::count(mData->szHaveGetAwardList, day) > 0, day == reached, day <= reached);
}

std::vector<int> FenroLoginRewardScript::DueDays(const GSProto::CMD_QUERY_SEVEN_DAYAWARD_SC &data, int days)
{
	std::vector<int> due;
	for (int day = 1; day <= std::min(data.iHaveLoginDays, days); day++)
		if (!std::ranges::count(data.szHaveGetAwardList, day))
			due.push_back(day);
	return due;
}

bool FenroLoginRewardScript::IsClaiming()
{
	return Ledger::IsUnderway(Claim);
}

void FenroLoginRewardScript::OnLoginRewardClick()
{
	const std::vector<int> due = DueDays(*mData, mFenroLoginRewardItems.size());
	if (due.empty())
		return;
	const bool isWorkerDue = std::ranges::count(due, DayOfWorker) > 0 &&
							 !UIRootCacheManager::GetInstance().isExistTaskNoIncluding(enFuncName_FenroLoginReward);
	Deal deal{.about = ToText(due.back()),
		.once = Claim,
		.from = GetObject().Position(),
		.onEnd = [isWorkerDue](bool isTaken) {
			if (isTaken && isWorkerDue)
				OfferWindow(enFuncName_FenroLoginWorkerActivity);
			PlayerSystem::SendQuerySevenDayawardRequest(); // a day may have begun meanwhile
		}};
	for (int day : due) {
		deal.from = mFenroLoginRewardItems[day - 1]->GetObject().Position();
		if (const auto &row = PlayerFactory::GetInstance().GetSevenDayAwardItem(day))
			for (const auto &award : ItemFactory::GetInstance().CSVStringToAwardUnitList(row->mClientRewared))
				deal.gift.push_back(award);
	}
	PlayerSystem::SendReceiveSevenDayawardRequest(0, deal);
	CloseUI(); // the present comes as soon as the server has heard of it
}

void FenroLoginRewardScript::OnRewardDesClick(const Ref<Object> &day)
{
	const int number = TryReadInt(day->Name()).value_or(0);
	if (const auto &row = PlayerFactory::GetInstance().GetSevenDayAwardItem(number))
		InfoShowSgl::Open(TextOf(row->mDes), day->Position());
}
