#include "ui/UIMessageBoxSgl_New.h"

#include "config/CommonTexts.h"
#include "config/ItemFactory.h"
#include "config/TextOf.h"
#include "config/TimeTexts.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "model/OwnPlayer.h"
#include "model/ShopFactory.h"
#include "records/gs_economy.h"
#include "ui/Countdown.h"
#include "ui/UITextureInfo.h"

DESCRIBE(UIMessageBoxScript_new, mQuestion, mChest, mContent1, mTextureChest, mLabelChestName, mLabelCost,
	mSpriteCostIcon, mAward1, mAward2, mLabelGoldNum, mLabelCardNums, mLabelCardNum2s, mLabelCardNum3s, HeroRoot,
	HeroRoot2, SkillRoot3, mContent, mTime, mLabelMedalNum, mProgressBar, mBtnObj, mBtnLabel, mLabelCostBtn)
DESCRIBE(UIMessageBoxSgl_New)

namespace {
constexpr int NoPiecesForHero = 1725;
constexpr int NeedsMedals = 2360;
constexpr int NeedsFirstWins = 60720;

// Returns the price, in red when the player has too little.
std::string PriceText(int price, bool isShort)
{
	return isShort ? Format("[d0021b]{0}[-]", price) : ToText(price);
}
}

void UIMessageBoxSgl_New::Open(const MessageBoxData &data, OnEventCallBack callback)
{
	if (Ref<UIMessageBoxScript_new> box = UIWindowSgl::Open())
		box->Open(data, callback ? std::move(callback) : [](enClickType) { PopHidden(); });
}

void UIMessageBoxSgl_New::Open(enMessageGetMoreType type, OnEventCallBack HandleOpenShop)
{
	if (Ref<UIMessageBoxScript_new> box = UIWindowSgl::Open())
		box->OpenGetMore(type, std::move(HandleOpenShop));
}

void UIMessageBoxScript_new::OpenGetMore(enMessageGetMoreType type, OnEventCallBack HandleOpenShop)
{
	MessageBoxData question = MessageBoxData::GetMore(type);
	if (type == enMessageGetMoreType::enType_Piece)
		question.mTitle = TextOf(NoPiecesForHero);
	Open(question, std::move(HandleOpenShop));
}

void UIMessageBoxScript_new::ShowBody(const MessageBoxData &data)
{
	mMessageBoxData = data;
	Countdown::Of(*this).Stop();
	for (const Ref<Label> &label : {mContent, mTime, mLabelMedalNum})
		label->SetText("");
	mProgressBar->GetObject().SetActive(false);
	mBtnObj->SetActive(false);
	const RecordRef<QVGame::ShopItem> row = ShopFactory::GetInstance().GetShopItem(data.mShopId);
	mQuestion->SetActive(!row);
	mChest->SetActive(bool(row));
	if (!row)
		return mContent1->SetText(data.mContent);
	ShowContent(row->mChestDetail);
	ShowChest(*row);
	ShowFullPrice(*row);
	if (!ShowWait(*row))
		Answer(enClickType::enType_YES);
}

// Shows what may be in the chest. `detail` has one or two lists of counts: "100#2#5", or "2#5|1#3".
void UIMessageBoxScript_new::ShowContent(const std::string &detail)
{
	const std::vector<std::string> parts = Split(detail, '|');
	const bool hasSkills = parts.size() > 1;
	mAward1->SetActive(!hasSkills);
	mAward2->SetActive(hasSkills);
	if (hasSkills) {
		HeroRoot2->GetObject().SetActive(ShowCounts(Split(parts[0], '#'), 0, mLabelCardNum2s) > 0);
		HeroRoot2->LayOut();
		ShowCounts(Split(parts[1], '#'), 0, mLabelCardNum3s);
		SkillRoot3->LayOut();
	} else if (!parts.empty()) {
		const std::vector<std::string> counts = Split(parts[0], '#');
		mLabelGoldNum->SetText(counts.empty() ? "" : counts[0]);
		ShowCounts(counts, 1, mLabelCardNums);
		HeroRoot->LayOut();
	}
}

// Shows a cell for each count above 0, and returns how many there are.
int UIMessageBoxScript_new::ShowCounts(
	const std::vector<std::string> &counts, std::size_t first, const std::vector<Ref<Label>> &labels)
{
	int shown = 0;
	for (std::size_t i = 0; i < labels.size(); i++) {
		const int count = first + i < counts.size() ? TryReadInt(counts[first + i]).value_or(0) : 0;
		labels[i]->SetText("x" + ToText(count));
		labels[i]->GetObject().Parent()->SetActive(count > 0);
		shown += count > 0;
	}
	return shown;
}

void UIMessageBoxScript_new::ShowChest(const QVGame::ShopItem &row)
{
	const auto &chest = ItemFactory::GetInstance().GetItem(row.mItemID);
	mTextureChest->SetDisplay(chest ? chest->mUIArtID + "_on" : "");
	mLabelChestName->SetText(chest ? TextOf(chest->mNameLocID) : "");
}

void UIMessageBoxScript_new::ShowFullPrice(const QVGame::ShopItem &row)
{
	const int price = ShopFactory::GetNeedDiamondValue(mMessageBoxData.mTimeToOpen);
	mLabelCost->GetObject().Parent()->SetActive(price > 0);
	const std::vector<std::string> cost = Split(row.mShopCost, '#');
	const int unit = cost.size() > 1 ? TryReadInt(cost[1]).value_or(0) : 0;
	const RecordRef<PlayInfoData> profile = OwnProfile();
	const bool isShort = profile && ((unit == enMonetaryUnitType_GEM && profile->mDiamond < price) ||
										(unit == enMonetaryUnitType_Gold && profile->mGold < price));
	mLabelCost->SetText(PriceText(price, isShort));
	mSpriteCostIcon->SetSprite(ShopFactory::GetStrMonetarySprite(unit));
}

// Shows what is missing before the chest opens. Returns false when nothing is.
bool UIMessageBoxScript_new::ShowWait(const QVGame::ShopItem &row)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	const int secondsLeft = mMessageBoxData.mstrTime;
	mBtnLabel->SetText(mMessageBoxData.mRightBtnDes);
	switch (row.mItemType) {
	case GSProto::enShopItemType_Chest_Battle:
		if (secondsLeft == 0)
			return false;
		mContent->SetText(secondsLeft < 0 ? TextOf(CommonText::OpenNowQuestion) : mMessageBoxData.mContent);
		if (secondsLeft < 0)
			ShowPrice(mMessageBoxData.mCost);
		else
			Countdown::Of(*this).Run(secondsLeft, Bind<&UIMessageBoxScript_new::ShowTime>(this));
		return true;
	case GSProto::enShopItemType_Chest_FirstWin:
		if (secondsLeft >= 0 || !profile)
			return true;
		ShowMedals(profile->mMedalCountFirstWin, mMessageBoxData.mFristWinToOpen);
		mContent->SetText(Format(TextOf(NeedsFirstWins), mMessageBoxData.mFristWinToOpen));
		ShowPrice(mMessageBoxData.mCost);
		return true;
	case GSProto::enShopItemType_Chest_BattleExt: {
		if (!profile || profile->mChestList.empty())
			return true;
		const int needed = profile->GetSequenceChest()->iMedalToOpen;
		ShowMedals(profile->mMedalCount, needed);
		mContent->SetText(Format(TextOf(NeedsMedals), needed, mLabelChestName->Text()));
		if (profile->mMedalCount >= needed)
			return false;
		mBtnLabel->SetText(TextOf(CommonText::OpenNow));
		ShowPrice(mMessageBoxData.mCost);
		return true;
	}
	default:
		return true;
	}
}

void UIMessageBoxScript_new::ShowMedals(int won, int needed)
{
	mLabelMedalNum->SetText(Format("{0}/{1}", won, needed));
	mProgressBar->GetObject().SetActive(true);
	mProgressBar->SetValue(needed > 0 ? float(won) / needed : 1);
}

void UIMessageBoxScript_new::ShowPrice(int diamonds)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	mBtnObj->SetActive(true);
	mLabelCostBtn->SetText(PriceText(diamonds, profile && profile->mDiamond < diamonds));
}

// Called each second, as the price for opening the chest at once falls with the time that is left.
void UIMessageBoxScript_new::ShowTime(int left)
{
	mTime->SetText(timeTexts::HHMMSS(left));
	if (left > 0)
		return ShowPrice(ShopFactory::GetNeedDiamondValue(left));
	Answer(enClickType::enType_YES);
}

void UIMessageBoxScript_new::OnCloseEvent()
{
	UIMessageBoxSgl_New::PopHidden();
}
