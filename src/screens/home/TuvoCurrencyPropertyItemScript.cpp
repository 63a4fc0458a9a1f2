#include "screens/home/TuvoCurrencyPropertyItemScript.h"

#include "board/BoardWorkers.h"
#include "board/TileMapEditorManager.h"
#include "config/ItemFactory.h"
#include "config/PlayerFactory.h"
#include "config/QVAudioSgl.h"
#include "config/TimeTexts.h"
#include "core/AssetBundleMgr.h"
#include "core/TimeManager.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "garden/OpenMap.h"
#include "model/OpenFunctions.h"
#include "model/OwnPlayer.h"
#include "model/OwnedItems.h"
#include "model/Payment.h"
#include "platform/AdManager.h"
#include "screens/home/TuvoCurrencyPropertyScript.h"
#include "tutorial/GuideManager.h"
#include "tutorial/ShownMove.h"
#include "ui/Pulse.h"
#include "windows/UIRootCacheManager.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(TuvoCurrencyPropertyItemScript, mIcon, mLable, mLabelTime, mTimeObj, mAddObj, mRedObj, mGuideObj, OnBtnClick)

namespace {
constexpr int LittleEnergy = 19;

// The effects that show when something lands in a counter.
constexpr struct {
	int item;
	const char *name;
	Vec3 place{0};
} effects[] = {
	{CounterItem::Gold, "ui_jinbi_effect"},
	{CounterItem::Diamonds, "ui_zhuanshi_effect"},
	{CounterItem::Energy, "ui_tili_effect", {0.1f, 0.6f, 0}},
	{CounterItem::MagicSticks, "ui_mofabang_effect", {-6, 5, 0}},
	{CounterItem::ActivityEnergy, "ui_tili_effect", {0.1f, 0.6f, 0}},
};

std::string PictureOf(int item)
{
	const ItemFactory &items = ItemFactory::GetInstance();
	if (const auto &row = items.GetItem(item))
		return row->mSmallArtID;
	const auto &equipment = items.GetEquipItemByID(item);
	return equipment ? equipment->mUIArtID : "";
}

constexpr char Brown[] = "[9d4114]", Red[] = "[d81e1e]", Green[] = "[3e8b09]";

std::string InColor(const char *color, const std::string &text)
{
	return color + text + "[-]";
}

// Whether a tutorial, a finger that the player has asked for, or a tag with a new task shows: the finger at the energy
// would look like a part of that.
bool IsAnythingElseShown()
{
	return GuideManager::GetInstance().mCurrentGuide != enGuide_GuideMax || ShownMove::IsShown() ||
		   UIRootCacheManager::GetInstance().Peek();
}

void Show(const Ref<Object> &object, bool isShown)
{
	if (object)
		object->SetActive(isShown);
}
}

void TuvoCurrencyPropertyItemScript::SetDisplay(int itemID)
{
	Show(mTimeObj, false);
	Show(mRedObj, false);
	DestroyNow(mEffectSystem);
	mItemID = itemID;
	mShownTime = -1;
	mShownWorkers = {};
	UpdateData();
}

int TuvoCurrencyPropertyItemScript::Max() const
{
	if (mItemID == CounterItem::Energy)
		return PlayerFactory::GetInstance().GetMaxEnergy(PlayInfoData::iCurrentLevel());
	return mItemID == CounterItem::ActivityEnergy ? PlayerFactory::GetActivityMapMaxEnergy() : 0;
}

void TuvoCurrencyPropertyItemScript::UpdateData()
{
	mIcon->SetSprite(PictureOf(mItemID));
	mIcon->UseOwnSize();
	mCount = OwnedItems::CountOf(mItemID);
	if (mItemID == CounterItem::Energy) {
		if (mCount <= LittleEnergy && PlayInfoData::iCurrentLevel() >= 4 &&
			!OpenFunctions::isFunctionOpen(GuideFunctionOpen_Energy))
			OpenFunctions::FinishFunctionOpen(GuideFunctionOpen_Energy);
		CheckFinger();
	}
	ShowCount(true);
	SetClick(HasMore());
}

void TuvoCurrencyPropertyItemScript::ShowCount(bool isZeroRed)
{
	if (mItemID == CounterItem::Workers)
		return; // shows how many of them are free, see ShowWorkers
	mShownMax = Max();
	const std::string count = ToText(mCount), limit = "/" + ToText(Max());
	if (Max() == 0)
		mLable->SetText(InColor(Brown, count));
	else if (mCount > Max())
		mLable->SetText(InColor(Green, count) + InColor(Brown, limit));
	else if (mCount == 0 && isZeroRed)
		mLable->SetText(InColor(Red, count) + InColor(Brown, limit));
	else
		mLable->SetText(InColor(Brown, count + limit));
}

bool TuvoCurrencyPropertyItemScript::HasMore() const
{
	switch (mItemID) {
	case CounterItem::Gold:
	case CounterItem::Diamonds:
		return OpenFunctions::isFunctionOpen(GuideFunctionOpen_Market);
	case CounterItem::Energy:
		return OpenFunctions::isFunctionOpen(GuideFunctionOpen_Energy);
	case CounterItem::Workers:
	case CounterItem::MagicSticks:
		return PlayInfoData::iCurrentLevel() >= LevelOfOffers;
	default:
		return mItemID == CounterItem::ActivityEnergy;
	}
}

void TuvoCurrencyPropertyItemScript::SetClick(bool isEnabled)
{
	Show(mAddObj, isEnabled);
	mLable->GetObject().SetLocalPosition({isEnabled ? -0.6f : 5, -1.3f, 0});
	GetObject().Get<Button>()->SetEnabled(isEnabled);
}

void TuvoCurrencyPropertyItemScript::CheckFinger()
{
	const int level = PlayInfoData::iCurrentLevel();
	OnFingerState(OpenFunctions::isFunctionOpen(GuideFunctionOpen_Energy) &&
				  !OpenFunctions::isFunctionOpen(GuideFunctionOpen_FreeEnergy) && (level == 4 || level == 5) &&
				  !IsAnythingElseShown());
}

// The finger's animation begins when its object is activated.
void TuvoCurrencyPropertyItemScript::OnFingerState(bool isShown)
{
	Show(mGuideObj, isShown);
}

void TuvoCurrencyPropertyItemScript::OnFrame()
{
	if (mItemID == CounterItem::Workers)
		ShowWorkers();
	if (mItemID == CounterItem::Energy || mItemID == CounterItem::ActivityEnergy) {
		ShowTime();
		ShowRed();
		if (Max() != mShownMax) // the limit rises with the player's level
			ShowCount(true);
	}
	if (mItemID == CounterItem::Energy && IsAnythingElseShown())
		OnFingerState(false);
}

void TuvoCurrencyPropertyItemScript::ShowWorkers()
{
	const int all = BoardWorkers::GetInstance().Max();
	const int free = all - TileMapEditorManager::m_InProgressWorkerNum;
	if (mShownWorkers == std::pair(free, all))
		return;
	mShownWorkers = {free, all};
	const std::string limit = "/" + ToText(all);
	mLable->SetText(free == 0 ? InColor(Red, "0") + InColor(Brown, limit) : InColor(Brown, ToText(free) + limit));
}

// Shows the time until the next point of energy. Not shown in front of a window, where it would hide the title.
void TuvoCurrencyPropertyItemScript::ShowTime()
{
	const float left = TileMapEditorManager::GetEnergyRecoveryLeftTime();
	Show(mTimeObj, left > 0 && !TuvoCurrencyPropertyScript::IsBeforeWindow());
	if (mShownTime == int(left))
		return;
	mShownTime = int(left);
	mLabelTime->SetText(timeTexts::MMSS(mShownTime));
}

bool TuvoCurrencyPropertyItemScript::IsEnergyFree()
{
	constexpr int firstLevel = 5;
	return OpenMap::IsMainGame() && PlayInfoData::iCurrentLevel() >= firstLevel &&
		   TimeManager::GetInstance().GetLeftTimeById(TimeEventDef::Event_HealthyExpireTime) < 1;
}

// Shows the red dot when there is energy for free, or for watching a video.
void TuvoCurrencyPropertyItemScript::ShowRed()
{
	if (!OwnProfile())
		return;
	constexpr int levelOfFilms = 6;
	const bool isHome = mItemID == CounterItem::Energy;
	const bool isFilmReady = AdManager::GetInstance().IsEnergyAdReady(OpenMap::IsMainGame()) &&
							 (!isHome || PlayInfoData::iCurrentLevel() >= levelOfFilms);
	Show(mRedObj, (isFilmReady || (isHome && IsEnergyFree())) && mAddObj->IsActive());
}

void TuvoCurrencyPropertyItemScript::AddVlaue(int share)
{
	const Currency *currency = Currency::OfItem(mItemID);
	mCount += share;
	if (currency)
		mCount = std::min(mCount, OwnedItems::CountOf(mItemID));
	ShowCount(false);
	if (currency && currency->sound)
		QVAudioSgl::GetInstance().PlayUISoundEffect(currency->sound);
	for (const auto &effect : effects)
		if (effect.item == mItemID)
			PlayEffect(effect.name, effect.place);
	if (mItemID == CounterItem::Energy)
		CheckFinger();
	Pulse(mIcon->GetObject());
	Pulse(mLable->GetObject());
}

void TuvoCurrencyPropertyItemScript::PlayEffect(const char *effect, Vec3 place)
{
	if (!mEffectSystem) {
		mEffectSystem =
			AddChild(mIcon->GetObject(), AssetBundleMgr::GetAssetObject(BundleKind::TankEffect, effect).Template());
		if (!mEffectSystem)
			return;
		mEffectSystem->SetLocalPosition(place);
	}
	mEffectSystem->SetActive(true);
	mEffectSystem->Get<ParticleSystem>()->Play();
}

Vec3 TuvoCurrencyPropertyItemScript::IconPos() const
{
	return mIcon->GetObject().Position();
}

void TuvoCurrencyPropertyItemScript::OnBtnClick()
{
	if (HasMore()) {
		switch (mItemID) {
		case CounterItem::Gold:
			OpenWindow(enFuncName_FenroMarket);
			break;
		case CounterItem::Diamonds:
			OpenWindow(enFuncName_FenroBuyDiamond);
			break;
		case CounterItem::Energy:
		case CounterItem::ActivityEnergy:
			OpenWindow(enFuncName_FenroStore);
			break;
		case CounterItem::Workers:
			OpenWindow(enFuncName_FenroBuyWorker);
			break;
		case CounterItem::MagicSticks:
			OpenWindow(enFuncName_FenroBuyMagicStick);
			break;
		}
	}
	if (mItemID == CounterItem::Energy)
		OnFingerState(false);
	TuvoCurrencyPropertyScript::WorkerPropertyFingerShowState(false);
}
