#include "ui/UIMessageBoxScript.h"

#include "config/Currencies.h"
#include "config/GameItem.h"
#include "config/ItemFactory.h"
#include "config/PVEFactory.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "engine/Text.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/WidgetTouch.h"
#include "model/OwnPlayer.h"
#include "model/TankSystem.h"
#include "ui/ButtonColor.h"
#include "ui/PersonCard.h"
#include "ui/UIMessageBoxSgl.h"
#include "ui/UIRichText.h"
#include "windows/SampleTipsSgl.h"
#include "windows/UIRootCacheManager.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(UIMessageBoxScript, mBtnArray, mBtnLabelArray, mLabelCostBtn, mTitle, mCloseBtnObj, mShowContext1,
	mShowContext2, mShowContext3, mBg, mBg2, mContent, mPerson, mLabelDes, mLabelContext3, mGrid, mCostArray,
	mLabelArena, mLabelJumpLeft, mLabelJumpRight, mSpriteJumpRight, mSpriteJumpRightBox, OnLeftBtnEvent,
	OnRightBtnEvent, OnMidBtnEvent, OnCloseEvent, JumpToShop, JumpToPvp)

namespace {
constexpr int NeedsFiveHeroes = 61775;

std::optional<enClickType> HarmfulAnswer(enMessageBoxHarm harm)
{
	switch (harm) {
	case enMessageBoxHarm::Left:
		return enClickType::enType_NO;
	case enMessageBoxHarm::Right:
		return enClickType::enType_YES;
	case enMessageBoxHarm::None:
		break;
	}
	return {};
}

std::string_view IconOfCost(int item)
{
	switch (item) {
	case CounterItem::Diamonds:
		return "ic_dem";
	case 1009:
		return "ico_kekedou";
	case 1042:
	case CounterItem::Energy:
		return "ic_energy";
	case 1043:
		return "ic_steel";
	default:
		return "ic_coins4";
	}
}
}

void UIMessageBoxScript::Open(const MessageBoxData &messageBoxData, OnEventCallBack callback)
{
	GetMoreType = enMessageGetMoreType::enType_Null;
	Refresh(messageBoxData, callback ? std::move(callback) : Bind<&UIMessageBoxScript::HandleOpenShop>(this));
}

void UIMessageBoxScript::OpenGetMore(enMessageGetMoreType type, const std::string &btnstr)
{
	GetMoreType = type;
	Refresh(MessageBoxData::GetMore(type), Bind<&UIMessageBoxScript::HandleOpenShop>(this));
	if (type == enMessageGetMoreType::enType_Gold || type == enMessageGetMoreType::enType_Piece)
		ShowJumps(btnstr);
}

void UIMessageBoxScript::Refresh(const MessageBoxData &data, OnEventCallBack callback)
{
	WidgetTouch::AskAnew();
	mType = data.mMessageBoxType;
	mHarmful = HarmfulAnswer(data.mHarm);
	mHasToBeAnswered = data.mHasToBeAnswered;
	onEventCallBack = std::move(callback);
	mTitle->SetText(data.mTitle);
	mCloseBtnObj->SetActive(data.mShowClose);
	ShowBody(data);
	ShowButtons(data);
	if (Ref<Animator> animator = GetObject().Get<Animator>())
		animator->Play("OpenWindow");
}

void UIMessageBoxScript::ShowBody(const MessageBoxData &data)
{
	Ref<Object> body = mShowContext1;
	switch (data.mMessageBoxShowType) {
	case enMessageBoxShowType::enType_Common:
	case enMessageBoxShowType::enType_MapEdit:
		mBg->SetActive(data.mMessageBoxShowType == enMessageBoxShowType::enType_MapEdit);
		mBg2->SetActive(!mBg->IsActive());
		ShowText(data.mContent);
		break;
	case enMessageBoxShowType::enType_Player:
		ShowPlayer(data);
		body = mShowContext2;
		break;
	case enMessageBoxShowType::enType_Cost:
	case enMessageBoxShowType::enType_Arena:
		ShowCosts(data);
		body = mShowContext3;
		break;
	}
	for (const Ref<Object> &each : {mShowContext1, mShowContext2, mShowContext3})
		each->SetActive(each == body);
}

// A text that is too long for the box is shown smaller.
void UIMessageBoxScript::ShowText(const std::string &text)
{
	constexpr float room = 200;
	const float height = mContent->Set(text).y;
	mContent->GetObject().SetLocalScale(Vec3(height > room ? room / height : 1));
}

void UIMessageBoxScript::ShowPlayer(const MessageBoxData &data)
{
	mPerson->Show({.mName = data.mPlayerName,
		.mPortraitID = data.mHeadID,
		.mSex = data.mIsMan,
		.mSegmentID = data.mRank,
		.mTeamSegmentID = data.mDanID});
	mLabelDes->SetText(data.mContent);
}

void UIMessageBoxScript::ShowCosts(const MessageBoxData &data)
{
	mLabelContext3->SetText(data.mContent);
	const std::vector<GameItem> costs = ItemFactory::GetInstance().CSVStringToItemList(data.strCostXml);
	for (std::size_t i = 0; i < mCostArray.size(); i++) {
		mCostArray[i]->SetActive(i < costs.size());
		if (i >= costs.size())
			continue;
		mCostArray[i]->GetBelow<Sprite>()->SetSprite(IconOfCost(costs[i].ID()));
		mCostArray[i]->GetBelow<Label>()->SetText(ToText(costs[i].Count));
	}
	mGrid->LayOut();
	mLabelArena->SetText(data.mArenaContent);
}

void UIMessageBoxScript::ShowButtons(const MessageBoxData &data)
{
	mBtnLabelArray.at(Left)->SetText(data.mLeftBtnDes);
	mBtnLabelArray.at(Middle)->SetText(data.mMidBtnDes);
	mBtnLabelArray.at(Right)->SetText(data.mRightBtnDes);
	mBtnLabelArray.at(Price)->SetText(data.mRightBtnDes);
	mLabelCostBtn->SetText(ToText(data.mCost));
	const RecordRef<PlayInfoData> profile = OwnProfile();
	const bool isShort = profile && profile->mDiamond < data.mCost;
	mLabelCostBtn->color = isShort ? Color{1, 0, 0, 1} : Color{1, 1, 1, 1};

	const auto paint = [&](Button button, ButtonColor color) {
		SetButtonColor(*mBtnArray.at(button)->Get<Sprite>(), *mBtnLabelArray.at(button), color);
	};
	const bool takesLeft = data.mHarm == enMessageBoxHarm::Left, takesRight = data.mHarm == enMessageBoxHarm::Right;
	paint(Left, takesLeft ? ButtonColor::Red : takesRight ? ButtonColor::Green : ButtonColor::Honey);
	paint(Right, takesRight ? ButtonColor::Red : ButtonColor::Green);

	switch (mType) {
	case enMessageBoxType::enType_YES_NO:
	case enMessageBoxType::enType_OK_CANCEL:
		return ShowButtons({Left, Right});
	case enMessageBoxType::enType_OK:
	case enMessageBoxType::enType_CANCEL:
		return ShowButtons({Middle});
	case enMessageBoxType::enType_COST_CANCEL:
		return ShowButtons({Left, Price});
	}
}

void UIMessageBoxScript::ShowButtons(std::initializer_list<Button> shown)
{
	for (std::size_t i = 0; i < mBtnArray.size(); i++)
		mBtnArray[i]->SetActive(std::ranges::find(shown, Button(i)) != shown.end());
}

// Shows the two buttons that lead to more gold or more pieces. Pieces are won on a map, whose number is the third part
// of `btnstr`.
void UIMessageBoxScript::ShowJumps(const std::string &btnstr)
{
	ShowButtons({GetMore});
	if (GetMoreType == enMessageGetMoreType::enType_Gold) {
		mLabelJumpLeft->SetText(TextOf(enLanguage::KEY_STR_561));
		mLabelJumpRight->SetText(TextOf(enLanguage::KEY_STR_562));
		mSpriteJumpRight->SetSprite("tabbar_ic_shop");
		mSpriteJumpRight->GetObject().SetActive(true);
		mSpriteJumpRightBox->SetActive(false);
		return;
	}
	const std::vector<std::string> parts = Split(btnstr, '#');
	const bool isOnMap = parts.size() >= 3 && !parts[0].empty() && parts[1] == "0";
	const auto &level = PVEFactory::GetInstance().PvELevelItem(isOnMap ? TryReadInt(parts[2]).value_or(0) : 0);
	mLabelJumpLeft->SetText(TextOf(enLanguage::KEY_STR_586));
	mLabelJumpRight->SetText(TextOf(level ? level->mAreaName : enLanguage::KEY_STR_176));
	mSpriteJumpRight->SetSprite("ic_map");
	mSpriteJumpRight->GetObject().SetActive(bool(level));
	mSpriteJumpRightBox->SetActive(!level);
}

void UIMessageBoxScript::Answer(enClickType type)
{
	if (type == mHarmful && WidgetTouch::IsInHaste())
		return;
	if (!AnswerOnce(onEventCallBack, type))
		Close();
}

Ref<::Button> UIMessageBoxScript::WayOut() const
{
	const Ref<Object> &harmless = mBtnArray.at(mHarmful == enClickType::enType_NO ? Right : Left);
	return mHasToBeAnswered || !harmless->IsActive() ? nullptr : harmless->Get<::Button>();
}

void UIMessageBoxScript::OnMidBtnEvent()
{
	Answer(mType == enMessageBoxType::enType_CANCEL ? enClickType::enType_NO : enClickType::enType_YES);
}

void UIMessageBoxScript::Close()
{
	if (UIAIMessageBoxSgl::GetOpen() == this)
		UIAIMessageBoxSgl::Hidden();
	else
		UIMessageBoxSgl::Hidden();
}

void UIMessageBoxScript::OnCloseEvent()
{
	onEventCallBack = {};
	Close();
}

void UIMessageBoxScript::HandleOpenShop(enClickType type)
{
	const bool isForSale =
		GetMoreType != enMessageGetMoreType::enType_Null && GetMoreType != enMessageGetMoreType::enType_Chest;
	if (type == enClickType::enType_YES && isForSale)
		GlobalEventManager::GetInstance().SetEvent(
			EVENT_MAINTAP_SHOPTOBOTTOM, EventArgs_MainTap_ChangeEnType{GetMoreType});
	if (type == enClickType::enType_YES && GetMoreType == enMessageGetMoreType::enType_Diamond)
		OpenWindow(enFuncName_FenroBuyDiamond);
	Close();
}

// Closes all windows, so that the player can win more pieces or gold. Gold is won in battles, which take five heroes.
void UIMessageBoxScript::JumpToPvp()
{
	const Ref<TankSystem> heroes = OwnSystem<TankSystem>();
	if (GetMoreType == enMessageGetMoreType::enType_Piece)
		UIRootCacheManager::DoClear();
	else if (GetMoreType == enMessageGetMoreType::enType_Gold && heroes) {
		if (heroes->GetTankCardNum() < 5)
			SampleTipsSgl::Open(TextOf(NeedsFiveHeroes));
		else
			UIRootCacheManager::DoClear();
	}
	Close();
}
