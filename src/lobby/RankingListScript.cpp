#include "lobby/RankingListScript.h"

#include "config/FightTeamFactory.h"
#include "config/GameTool.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyTexts.h"
#include "model/OwnPlayer.h"
#include "model/PlayerSystem.h"
#include "ui/PersonCard.h"
#include "ui/QVGridScript.h"
#include "ui/UITabList.h"
#include "ui/UITextureInfo.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(RankingListItemScript, mSpriteBg, mSpriteRankingIcon, mLabelRankingNum, mPlayerObj, mSentimentRankingObj,
	mLabelSentimentNum, mXuanZhang, mLabelCapNum, mFightTeamObj, mFightTeamFlag, mLabelFightTeamName,
	mLabelFightTeamMember, mLabelCup)
DESCRIBE(RankingListScript, mGrid, mTabList, mLabelTitleRankDes, mLabelNameDes, mLabelTitleItemDes, mLabelMyRankDes,
	mLabelNoInfo, OnCloseClick)
DESCRIBE(RankingListSgl, Open)

using GSProto::RankPlayerInfo;

namespace {
const LobbyDoor rankingDoor(61504, RankingListSgl::Open);

// The titles of the columns, one row for each tab.
constexpr struct {
	int rank, name, item;
} columns[] = {
	{lobbyText::KEY_RANK_FANSNUM, lobbyText::KEY_RANKING_PLAYERDES, lobbyText::KEY_RANKING_CAPDES},
	{lobbyText::KEY_RANK_SEGMENTDES, lobbyText::KEY_RANKING_PLAYERDES, lobbyText::KEY_RANKING_CAPDES},
	{lobbyText::KEY_RANK_TEAMSEGMENTDES, lobbyText::KEY_RANKING_PLAYERDES, lobbyText::KEY_RANKING_CAPDES},
	{lobbyText::KEY_RANKING_FIGHTTEAMDES3, lobbyText::KEY_RANKING_FIGHTTEAMDES2, lobbyText::KEY_RANKING_FIGHTTEAMDES4},
};
}

void RankingListSgl::Open()
{
	if (Ref<RankingListScript> window = UIWindowSgl::Open())
		window->Open();
}

void RankingListScript::OnCreated()
{
	GlobalEventManager::GetInstance()
		.SubscribeEvent(EVENT_GLOBAL_CMD_RANKUPDATE, Bind<&RankingListScript::SetDisplay>(this))
		.SubscribeEvent(EVENT_GLOBAL_CMD_FOCUSREFRESH, Bind<&RankingListScript::HandleFocusRefreshEvent>(this));
	mGrid->onSetCell.Set(Bind<&RankingListScript::HandleSetCell>(this));
	mGrid->onCellClick.Set(Bind<&RankingListScript::HandleCellClick>(this));
	mTabList->onTabDelegate.Add(Bind<&RankingListScript::HandleTabEvent>(this));
	mTabList->SetTabListAndName(
		{enRankingTab_Sentiment, enRankingTab_Segment, enRankingTab_TeamSegment, enRankingTab_FightTeam},
		{lobbyText::KEY_RANKING_SENTIMENTDES, lobbyText::KEY_RANKING_SEGMENTDES, lobbyText::KEY_RANKING_TEAMSEGMENTDES,
			lobbyText::KEY_RANKING_FIGHTTEAMDES});
}

void RankingListScript::Open()
{
	mTabList->OnTapClick(enType);
}

void RankingListScript::HandleTabEvent(int index)
{
	enType = index;
	SetRankingList(enType);
	mGrid->FadeInOnce();
	SendRankRequest();
}

void RankingListScript::SendRankRequest()
{
	PlayerSystem::SendRankRequest(enType, 0, GSProto::enRankStatPeriod_forever);
}

void RankingListScript::SetRankingList(int type)
{
	mLabelTitleRankDes->SetText(TextOf(columns[type].rank));
	mLabelNameDes->SetText(TextOf(columns[type].name));
	mLabelTitleItemDes->SetText(TextOf(columns[type].item));
}

void RankingListScript::SetDisplay()
{
	const RecordRef<GSProto::CMD_RANK_SC> answer = OwnSystem<PlayerSystem>()->mRankListData;
	if (!answer || answer->iRankType != enType)
		return; // the player has chosen another tab since
	mPlayerInfoList = answer->szRankList;
	mGrid->SetCount(int(mPlayerInfoList.size()));
	mLabelNoInfo->SetText(mPlayerInfoList.empty() ? TextOf(lobbyText::KEY_RANK_NOPEOPLE) : "");
	ShowOwnPlace(*answer);
}

void RankingListScript::ShowOwnPlace(const GSProto::CMD_RANK_SC &answer)
{
	if (enType != enRankingTab_FightTeam) {
		mLabelMyRankDes->SetText(answer.iSelfRank > 0 ? Format(TextOf(lobbyText::KEY_RANKING_MYRANK), answer.iSelfRank)
													  : TextOf(lobbyText::KEY_RANKING_OUTRANK));
		return;
	}
	const std::string team = OwnProfile()->mFightTeamUUID;
	const auto own = std::ranges::find(mPlayerInfoList, team, [](const auto &row) { return row->sFightTeamUUID; });
	if (team.empty())
		mLabelMyRankDes->SetText(TextOf(lobbyText::KEY_RANK_NOMYTEAM));
	else if (own == mPlayerInfoList.end())
		mLabelMyRankDes->SetText(TextOf(lobbyText::KEY_RANK_NOMYTEAMRANK));
	else
		mLabelMyRankDes->SetText(
			Format(TextOf(lobbyText::KEY_RANK_MYTEAMRANK), int(own - mPlayerInfoList.begin()) + 1));
}

void RankingListScript::HandleSetCell(QVBaseCellScript &cell)
{
	static_cast<RankingListItemScript &>(cell).SetDisPlay(enType, *mPlayerInfoList.at(cell.Index()));
}

void RankingListScript::HandleCellClick(QVBaseCellScript &cell)
{
	if (enType != enRankingTab_FightTeam)
		OpenWindow(enFuncName_PlayerInfo, {mPlayerInfoList.at(cell.Index())->strUUID, false});
}

void RankingListScript::OnCloseClick()
{
	RankingListSgl::PopHidden();
}

void RankingListItemScript::SetDisPlay(int enType, const RankPlayerInfo &data)
{
	SetSelect(false);
	SetRankIcon(Index());
	const bool isTeam = enType == enRankingTab_FightTeam;
	mPlayerObj->GetObject().SetActive(!isTeam);
	mXuanZhang->SetActive(!isTeam);
	mSentimentRankingObj->SetActive(enType == enRankingTab_Sentiment);
	mFightTeamObj->SetActive(isTeam);
	mLabelCapNum->SetText(ToText(data.iCupNum));
	mLabelSentimentNum->SetText(ToText(data.iRankData));
	mPlayerObj->Show({.mName = data.strName,
		.mPortraitID = data.iHeadID,
		.mSex = data.iSex == 0,
		.mSegmentID = enType == enRankingTab_Segment ? data.iRankData : 0,
		.mTeamSegmentID = enType == enRankingTab_TeamSegment ? data.iRankData : 0});
	if (!isTeam)
		return;
	if (const auto &flag = FightTeamFactory::GetInstance().GetTeamFlagItem(data.iTeamFlagID))
		mFightTeamFlag->SetDisplay(flag->mIcon);
	mLabelFightTeamName->SetText(data.sTeamName);
	mLabelFightTeamMember->SetText(ToText(data.iNowMemberNum) + "/" + ToText(data.iMaxMemberNum));
	mLabelCup->SetText(ToText(data.iRankData));
}

void RankingListItemScript::SetRankIcon(int iIndex)
{
	const bool isWinner = iIndex < 3;
	mSpriteRankingIcon->SetSprite(isWinner ? "ico_no" + ToText(iIndex + 1) : "panel_dark");
	mLabelRankingNum->SetText(ToText(iIndex + 1));
	mLabelRankingNum->color = isWinner ? Color{1, 1, 1, 1} : GameTool::GetColor(enGameColor_10);
	mLabelRankingNum->outline = isWinner ? Outline::Round : Outline::None;
}

void RankingListItemScript::SetSelect(bool isSelected)
{
	mSpriteBg->SetSprite(isSelected ? "diban_8" : Index() % 2 ? "diban_7" : "diban_6");
}

void RankingListItemScript::TouchPressed(bool isPressed)
{
	SetSelect(isPressed);
	QVBaseCellScript::TouchPressed(isPressed);
}
