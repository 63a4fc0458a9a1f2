#include "lobby/cells/RoomCells.h"

#include "config/SegmentManager.h"
#include "config/TankFactory.h"
#include "config/TextOf.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "lobby/BattleTexts.h"
#include "login/CurrentBattle.h"
#include "model/OwnPlayer.h"
#include "model/TankSystem.h"
#include "records/gs_battle_room.h"
#include "ui/UITextureInfo.h"

DESCRIBE(BattleTankSelectItemScript, mTank, mHighLight, OnClickE)
DESCRIBE(UIOnBattleInfoItem, mBattleID, mDuanwei, mBattleName, mBattleScore, mJunxian, mScoreIcon, mBorderIcon, mNone)
DESCRIBE(UIOnBattleInfo, mTitle, mOnBattleInfoItemArray)
DESCRIBE(UICreateGameDisplayItem, mLabel)

namespace {
constexpr Color Taken{1, 1, 1, 1}, Free{153 / 255.f, 191 / 255.f, 230 / 255.f, 1};

// In a duel the places from the third on are shut.
int InvitationText(int index)
{
	const bool isDuel = currentBattle->rule == GSProto::enRoomGameRule_OnePKOne;
	return isDuel && index >= 3 ? battleText::KEY_INVITE_CLOSE_JOIN : battleText::KEY_INVITE_WAIT_JOIN;
}
}

void BattleTankSelectItemScript::SetDisplay(int tankId, DOnClick f)
{
	mTankId = tankId;
	OnClickEvent = std::move(f);
	const Ref<TankSystem> heroes = OwnSystem<TankSystem>();
	const RecordRef<TankItemInfo> hero = heroes ? heroes->GetTankItemInfo(tankId) : RecordRef<TankItemInfo>();
	if (const auto &skin = TankFactory::GetInstance().GetTankSkinItemByID(hero ? hero->iCurSkin : 0))
		mTank->SetDisplay(skin->mUIArtName);
	SetHighlight(false);
}

void BattleTankSelectItemScript::SetHighlight(bool b)
{
	if (mHighLight)
		mHighLight->GetObject().SetActive(b);
}

void UIOnBattleInfo::SetDisplay(bool bVs, const std::vector<BattlePlayerItem> &data, bool bLeft)
{
	if (bVs)
		mTitle->SetText(TextOf(bLeft ? battleText::KEY_A_TEAM : battleText::KEY_B_TEAM));
	if (data.empty())
		return;
	for (std::size_t i = 0; i < mOnBattleInfoItemArray.size(); i++) {
		mOnBattleInfoItemArray[i]->GetObject().SetActive(i < data.size());
		if (i < data.size())
			mOnBattleInfoItemArray[i]->SetDisplay(data[i]);
	}
}

void UIOnBattleInfoItem::SetDisplay(const BattlePlayerItem &item)
{
	mBattleID->SetText(ToText(item.mIndex));
	mBattleID->color = item.mAdd ? Taken : Free;
	mNone->SetActive(!item.mAdd);
	for (const Ref<Object> &part : {mScoreIcon, mBorderIcon, Ref<Object>(mBattleName->GetObject()),
			 Ref<Object>(mBattleScore->GetObject()), Ref<Object>(mDuanwei->GetObject())})
		part->SetActive(item.mAdd);
	if (!item.mAdd)
		return ShowFree(item.mIndex);
	ShowRank(item.mDuanweiID);
	mBattleName->SetText(item.mName);
	mBattleScore->SetText(ToText(item.mScore));
}

void UIOnBattleInfoItem::ShowRank(int rank)
{
	const RoomSides sides = SidesOf(currentBattle->rule);
	if (sides == RoomSides::None)
		return;
	mDuanwei->GetObject().SetActive(sides == RoomSides::Alone);
	mJunxian->GetObject().SetActive(sides == RoomSides::Two);
	if (const auto &own = SegmentManager::GetInstance().GetSegmentItem(rank); own && sides == RoomSides::Alone)
		mDuanwei->SetSprite(own->mSegmentIcon);
	if (const auto &team = TeamSegmentManager::GetInstance().GetSegmentItem(rank); team && sides == RoomSides::Two)
		mJunxian->SetSprite(team->mSegmentIcon);
}

void UIOnBattleInfoItem::ShowFree(int index)
{
	mJunxian->GetObject().SetActive(false);
	mNone->GetBelow<Label>()->SetText("一" + std::string(11, ' ') + TextOf(InvitationText(index)));
}

void UICreateGameDisplayItem::OnCreated()
{
	mLabel->SetText(TextOf(battleText::KEY_INVITE_WAIT_CREATE));
}
