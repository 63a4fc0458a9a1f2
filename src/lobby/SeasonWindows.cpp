#include "lobby/SeasonWindows.h"

#include "config/ItemFactory.h"
#include "config/PlayerFactory.h"
#include "config/TextOf.h"
#include "config/TimeTexts.h"
#include "engine/Text.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "lobby/BattleTexts.h"
#include "lobby/Lobby.h"
#include "lobby/cells/VornSeasonLevelScript.h"
#include "model/OwnPlayer.h"

DESCRIBE(VornUpSeasonLevelScript, mSeasonLevel, mRoot, mLableText, OnCloseEvent)
DESCRIBE(VornUpSeasonLevelSgl)
DESCRIBE(VornSeasonRewardView, mLabelRewards, mSpriteRewards, mLabelNextRewards, mSpriteNextRewards, mCurrentRewardObj,
	mMaxLevelObj, mNextLevelObj, mLabelFinishLeftTime, mSeasonLevel, mRoot, mPage1, mPage2, mLabelSeasonNameLoc,
	OnCloseClick, OnRuleHelpClick, OnHelpClose)
DESCRIBE(VornSeasonRewardViewSgl)

namespace {
constexpr float BesideEachOther = 120; // from one reward to the next

// Fills a row with rewards, and keeps it in the middle however many there are.
void ShowRewards(Object &row, Vec3 place, const std::string &awards, const std::vector<Ref<Label>> &numbers,
	const std::vector<Ref<Sprite>> &pictures)
{
	const auto units = ItemFactory::GetInstance().CSVStringToAwardUnitList(awards);
	const std::size_t count = std::min(units.size(), numbers.size());
	for (std::size_t i = 0; i < numbers.size(); i++) {
		numbers[i]->GetObject().SetActive(i < count);
		pictures.at(i)->GetObject().SetActive(i < count);
		if (i >= count)
			continue;
		numbers[i]->SetText(ToText(units[i].iVal));
		pictures[i]->SetSprite(VornSeasonRewardView::GetAwardUnitIcon(units[i].iId));
	}
	row.SetLocalPosition(place - Vec3(BesideEachOther / 2 * (count > 0 ? count - 1 : 0), 0, 0));
}

int SeasonPoints()
{
	const RecordRef<PlayInfoData> own = OwnProfile();
	return own ? own->mSeasonPoints : 0;
}

const LobbyDoor won(61710, [] { VornUpSeasonLevelSgl::Open(SeasonPoints(), true); });
const LobbyDoor lost(61711, [] { VornUpSeasonLevelSgl::Open(SeasonPoints(), false); });
const LobbyDoor rewards(61712, &VornSeasonRewardViewSgl::Open);
}

void VornUpSeasonLevelSgl::Open(int iSeasonPoints, bool IsUpLevel)
{
	if (const Ref<VornUpSeasonLevelScript> window = UIWindowSgl::Open())
		window->Open(iSeasonPoints, IsUpLevel);
}

void VornUpSeasonLevelScript::Open(int iSeasonPoints, bool IsUpLevel)
{
	mSeasonLevel->SetDisplay(iSeasonPoints, true, IsUpLevel);
	mRoot->Play("OpenWindow");
	mLableText->SetText(TextOf(IsUpLevel ? battleText::KEY_SEGCHG_RANKUP : battleText::KEY_SEGCHG_RANKDOWN));
	CallLater<&VornUpSeasonLevelScript::SetCloseValue>(2);
}

void VornUpSeasonLevelScript::OnCloseEvent()
{
	if (bIsCanClose)
		VornUpSeasonLevelSgl::PopHidden();
}

void VornSeasonRewardViewSgl::Open()
{
	if (const Ref<VornSeasonRewardView> window = UIWindowSgl::Open())
		window->Open();
}

void VornSeasonRewardView::OnCreated()
{
	mPlaceOfRewards = mCurrentRewardObj->LocalPosition();
	mPlaceOfNext = mNextLevelObj->LocalPosition();
}

void VornSeasonRewardView::Open()
{
	if (const RecordRef<PlayInfoData> own = OwnProfile())
		ShowSeason(own->mSeasonPoints, own->mSeasonFinishLeftTime);
	ShowRules(false);
}

void VornSeasonRewardView::ShowSeason(int points, int secondsLeft)
{
	if (mSeasonLevel)
		mSeasonLevel->SetDisplay(points);
	mLabelFinishLeftTime->SetText(timeTexts::DaysAndHours(secondsLeft / 3600));
	const PlayerFactory &levels = PlayerFactory::GetInstance();
	const int level = levels.GetPlayerSeasonPointLevelByNum(points);
	const auto &row = levels.GetSeasonPointLevelItemByLevel(level);
	if (!row)
		return;
	mLabelSeasonNameLoc->SetText(TextOf(row->mSeasonLevelNameLoc));
	ShowRewards(*mCurrentRewardObj, mPlaceOfRewards, row->mSeasonReward, mLabelRewards, mSpriteRewards);

	const auto &next = levels.GetSeasonPointLevelItemByLevel(level + 1);
	const bool isLast = next->mSeasonPointLevel == row->mSeasonPointLevel;
	mMaxLevelObj->SetActive(isLast);
	mNextLevelObj->SetActive(!isLast);
	if (!isLast)
		ShowRewards(*mNextLevelObj, mPlaceOfNext, next->mSeasonReward, mLabelNextRewards, mSpriteNextRewards);
}

void VornSeasonRewardView::ShowRules(bool isShown)
{
	mPage1->SetActive(!isShown);
	mPage2->SetActive(isShown);
}

std::string VornSeasonRewardView::GetAwardUnitIcon(int iPropID)
{
	return iPropID == GSProto::enPropId_Gold ? "ic_coins4" : iPropID == GSProto::enPropId_Diamond ? "ic_gems4" : "";
}

void VornSeasonRewardView::OnCloseClick()
{
	VornSeasonRewardViewSgl::Hidden();
}
