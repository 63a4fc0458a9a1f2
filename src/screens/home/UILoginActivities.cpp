// The part of UILogin for doors that come and go: the timed activities, what is special today, packs on offer, and the
// pets' house, which appears with the first pet.

#include "board/OnScreens.h"
#include "board/TileMapEditorManager.h"
#include "config/Levels.h"
#include "config/PlayerFactory.h"
#include "config/WelfareFactory.h"
#include "core/AssetBundleMgr.h"
#include "core/GlobalEventManager.h"
#include "elements/Tuvo.h"
#include "elements/TuvoLayer.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Sprite.h"
#include "garden/ElementFactory.h"
#include "garden/FoundElements.h"
#include "login/NewElements.h"
#include "model/ActivityManager.h"
#include "model/BagSystem.h"
#include "model/PlayerEvents.h"
#include "model/PlayerSystem.h"
#include "model/ShopFactory.h"
#include "model/SpecialActivity.h"
#include "screens/economy/FenroBuyMonthCardScript.h"
#include "screens/economy/FenroMarketScript.h"
#include "screens/economy/GiftOffers.h"
#include "screens/home/FenroActivityBtnScript.h"
#include "screens/home/FenroLoginRewardScript.h"
#include "screens/home/ScreenParts.h"
#include "screens/home/SpecialActivityScripts.h"
#include "screens/home/UILogin.h"
#include "tutorial/GuidePanelScript.h"
#include "ui/UICommonGoldAnimationSgl.h"
#include "windows/HeldTasks.h"
#include "windows/enFuncName.h"

#include <algorithm>
#include <utility>

namespace {
constexpr int LevelOfActivities = 6, LevelOfFestivals = 7;
constexpr int FirstPetTalk = 66;
constexpr float TimeToSeePet = 1.5f; // before it introduces itself

// In the order of eActivityType.
constexpr const char *strActivityName[] = {
	"BuildActivity", "ChestActivity", "MapActivity", "Map2Activity", "Map3Activity", "Map4Activity"};

std::string MonthCard()
{
	return PlayerFactory::GetInstance().GetGlobalValue(enGlobal::KEY_MONTH_CARD_GIFTID);
}

std::vector<Ref<Tuvo>> Pets()
{
	std::vector<Ref<Tuvo>> pets = TuvoLayer::GetInstance().Tuvos();
	std::erase_if(pets, [](const Ref<Tuvo> &worker) {
		return !worker || !ElementFactory::GetInstance().PetRewardsItem(worker->m_BlockId, 1);
	});
	return pets;
}

bool HasReward(const Ref<Tuvo> &pet)
{
	return ElementFactory::GetInstance().GetPetLevel(pet->m_BlockId, pet->PetExp()).level > pet->LevelRewardNum() + 1;
}
}

void UILogin::SetActivityState(bool isInit)
{
	for (const char *name : strActivityName)
		if (const Ref<Object> door = GetUITra("BottomLeft/Grid/" + std::string(name)); door && door->IsActive())
			door->Get<FenroActivityBtnScript>()->SetActivityState(isInit);
}

void UILogin::UpdateActivities()
{
	const int level = PlayInfoData::iCurrentLevel();
	int withPack = 0, left = 0;
	for (int type = eAT_Build; type <= eAT_Map4; type++) {
		const Ref<Object> door = GetUITra("BottomLeft/Grid/" + std::string(strActivityName[type - eAT_Build]));
		if (!door || level < (type < eAT_Map ? LevelOfActivities : LevelOfFestivals))
			continue;
		door->Get<FenroActivityBtnScript>()->CheckAndUpdateTime();
		// A festival's pack is offered on its own map.
		const int time = ActivityManager::GetInstance().GetActivityLeftTime(type);
		if (time > 0 && !WelfareFactory::CheckIsMapActivity(type)) {
			withPack = type;
			left = time;
		}
	}
	SetActivityGift(withPack, left);
}

// Shows the door of a pack that is on offer as long as an activity runs.
void UILogin::SetActivityGift(int activity, int seconds)
{
	const auto &row = WelfareFactory::GetInstance().GetActivityTimeItem(activity);
	const bool isOffered = row && row->mItemID > 0 && !BagSystem::GetBagItemInfo(row->mItemID);
	if (mCurrentActivityID != activity && isOffered)
		if (const auto &pack = ShopFactory::GetInstance().GetStoreItem(row->mSaleGiftID))
			GetUITra("BottomLeft/Grid/GiftActivity/Texture")
				->Get<Picture>()
				->SetTexture(AssetBundleMgr::GetAssetObject(BundleKind::UiTexture, pack->mIcon).Picture());
	mCurrentActivityID = activity;
	screenParts::ShowCountdown(GetObject(), "BottomLeft/Grid/GiftActivity", isOffered ? seconds : 0);
}

void UILogin::OnActiviyGiftClick()
{
	if (const auto &row = WelfareFactory::GetInstance().GetActivityTimeItem(mCurrentActivityID))
		FenroBuyLandScript::OpenByStoreID(ShopFactory::productIDToStore(row->mSaleGiftID), 0);
}

void UILogin::SetSpecialActivityTime()
{
	const SpecialActivity special = CurrentSpecialActivity();
	const Ref<Object> door = GetUITra("BottomLeft/Grid/SpecialActivity");
	const bool wasShown = door->IsActive();
	if (special.kind != eSAT_None)
		door->Find("SpriteIcon")->Get<Sprite>()->SetSprite("specialActivity" + ToText(int(special.kind)));
	screenParts::ShowCountdown(GetObject(), "BottomLeft/Grid/SpecialActivity", std::max(0, special.leftTime));
	if (door->IsActive() != wasShown)
		GlobalEventManager::GetInstance().SetEvent(
			EVENT_ACTIVITY_STATE, EventArgs_ActivityState{.specialActivity = special.kind, .isOpen = !wasShown});
}

void UILogin::OnSpecialActivityClick()
{
	OpenSpecialActivity();
}

void UILogin::OnLoginWorkerClick()
{
	OpenWindow(enFuncName_FenroLoginWorkerActivity);
}

void UILogin::SetMonthCardState()
{
	if (FenroBuyMonthCardScript::isMonthCardGift() && !FenroBuyMonthCardScript::isShowedMonthCardGift)
		FenroBuyMonthCardScript::OpenTask(ShopFactory::productIDToStore(MonthCard()));
}

void UILogin::OnMonthCardClick()
{
	FenroBuyMonthCardScript::Open(ShopFactory::productIDToStore(MonthCard()));
}

void UILogin::SetShopRedState()
{
	ShowRed("BottomRight/Market", FenroMarketScript::isGetFreeChest() || FenroMarketScript::isNewGift());
}

void UILogin::HandleShopGiftEvent()
{
	SetShopRedState();
	SetGiftNewPlayerState();
}

// Offers the presents of the first days if one was not taken. On a new day it also requests the calendar, which has a
// present for each day.
void UILogin::HandleLoginDaysEvent(const EventArgs_SevenDayQuery &news)
{
	if (news.isNewDay)
		PlayerSystem::SendRedNoticeRequest();
	constexpr int Days = 5;
	if (news.data && PlayInfoData::iCurrentLevel() >= LevelOfLoginReward &&
		!FenroLoginRewardScript::DueDays(*news.data, Days).empty() && !FenroLoginRewardScript::IsClaiming() &&
		std::exchange(mDaysOffered, news.data->iHaveLoginDays) != news.data->iHaveLoginDays)
		FenroLoginRewardScript::OpenTask(news.data);
}

void UILogin::CheckPetHouse()
{
	if (!TileMapEditorManager::HasInstance())
		return;
	const std::vector<Ref<Tuvo>> pets = Pets();
	SetUIState("TopRight/PetHouse", !pets.empty());
	SetUIState("TopRight/PetHouse/SpriteTip", std::ranges::any_of(pets, HasReward));
}

void UILogin::LetFirstPetTalk()
{
	if (GuidePanelSgl::MayTalk() && !HeldTasks::Any(HeldTasks::All)) // he may read the panel over a block
		GuidePanelSgl::PlayRoleDialog(FirstPetTalk, {});
	else
		CallLater<&UILogin::LetFirstPetTalk>(0.1f);
}

// Called when a pet has come, or has learnt something for which there is a reward.
void UILogin::HandlePetEvent(const EventArgs_PetEventInfo &news)
{
	if (!TileMapEditorManager::HasInstance())
		return;
	CheckPetHouse();
	const std::size_t pets = Pets().size();
	if (pets == 0)
		return;
	if (news.mPetEvent == PetEvent_Appear && pets == 1)
		CallLater<&UILogin::LetFirstPetTalk>(TimeToSeePet);
	if (news.mPetEvent == PetEvent_Upgrade && news.mPos != Vec3(0))
		UICommonGoldAnimationSgl::Open({.enType = enTypeCommonGoldAnimation_Item,
			.iGoldNum = 1,
			.start = OnScreens(news.mPos),
			.target = GetUITra("TopRight/PetHouse")->Position(),
			.strItemArt = "ic_pet"});
}

// Removes the awards for the parts of a shop from the book once the player has had that shop.
void UILogin::RemoveShopAwards()
{
	constexpr int Shops = 1; // the number of their series
	for (const auto &shop : ElementFactory::GetInstance().GetElementItemListBySeriesType(Shops))
		if (!shop.empty() && !FoundElements::IsElementLocked(shop.back()->mBlockID))
			for (const auto &element : shop)
				newElements::Remove(element->mBlockID);
	SetNewElemetnState();
}
