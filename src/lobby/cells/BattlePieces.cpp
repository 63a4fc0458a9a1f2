#include "lobby/cells/BattlePieces.h"

#include "core/enSound.h"
#include "engine/Object.h"
#include "lobby/Lobby.h"
#include "lobby/cells/RankCells.h"
#include "lobby/cells/RoomCells.h"
#include "lobby/cells/UIDeploy.h"
#include "lobby/cells/VoiceCells.h"
#include "lobby/cells/VornBattleDemageNumScript.h"
#include "lobby/cells/VornNumAnimationScript.h"
#include "model/OwnPlayer.h"

DESCRIBE(BattlePieces, mRows, mHeroRow, mSide, mCounter, mNumber, mClock, mVoice, mLoudness, mHero, OnCloseClick,
	OnCountClick, OnHeroClick)
DESCRIBE(BattlePiecesSgl)

namespace {
constexpr float LandingTime = 6;

struct Sample {
	JumpNumType type;
	const char *text;
};
constexpr Sample samples[] = {
	{JumpNumType_HP_Damage_Normal, "25"},
	{JumpNumType_Kock, "80"},
	{JumpNumType_HP_Damage_Treatment, "40"},
	{JumpNumType_HP_Damage_Dodge, ""},
	{JumpNumType_KillEnergy, "10"},
	{JumpNumType_Kill, "2"},
};

const LobbyDoor battlePiecesDoor(61704, [] { BattlePiecesSgl::Open(); });
}

void BattlePieces::OnStart()
{
	ShowRanks();
	ShowSide();
	mCounter->SetNum(mCount, 0, true, 0);
	mVoice->SetDisplay(1, "mia", "Mia");
	mHero->SetDisplay(1, {});
	CallEvery<&BattlePieces::NextNumber>(0.5f, 1.5f);
	CallEvery<&BattlePieces::NextLanding>(0, LandingTime + 1);
	CallEvery<&BattlePieces::NextVoice>(0, 1);
}

void BattlePieces::ShowRanks()
{
	const RecordRef<PlayInfoData> own = OwnProfile();
	const GSProto::RankPlayerInfo rows[] = {
		{.strUUID = "mia", .strName = "Mia", .iRankPos = 1, .iHeadID = 2, .sTeamName = "Bumblebees", .iValiant = 420},
		{.strUUID = own ? own->mUUID : "",
			.strName = own ? own->mName : "",
			.iRankPos = 2,
			.iRankData = 310,
			.bTokenChestValue = true},
		{.strUUID = "tom", .strName = "Tom", .iRankPos = 3, .iHeadID = 3, .iRankData = 280},
	};
	constexpr int changes[] = {0, 2, -1};
	for (std::size_t i = 0; i < mRows.size() && i < std::size(rows); i++)
		mRows[i]->SetDisPlay(int(i), RecordRef<GSProto::RankPlayerInfo>(rows[i]), false,
			i == 0 ? GradingRankingMode : CupRankingMode, true, i > 0, changes[i]);
	mHeroRow->SetDisPlay(RecordRef<GSProto::RankPlayerInfo>(rows[2]), 1);
}

void BattlePieces::ShowSide()
{
	std::vector<BattlePlayerItem> places(3);
	for (int i = 0; i < int(places.size()); i++)
		places[i].mIndex = i + 1;
	places[0].mAdd = true;
	places[0].mName = "Mia";
	places[0].mScore = 420;
	places[0].mDuanweiID = 2;
	mSide->SetDisplay(true, places, true);
}

void BattlePieces::OnCountClick()
{
	mCounter->SetNum(mCount += 25, enSound::KEY_UI_CLICK, true, 0);
}

void BattlePieces::OnHeroClick()
{
	mHero->SetHighlight(true);
}

void BattlePieces::NextNumber()
{
	const Sample &sample = samples[mStep++ % std::size(samples)];
	mNumber->SetDisplay(sample.text, sample.type, 0, 1);
}

void BattlePieces::NextLanding()
{
	mClock->BeginCountDown(1, LandingTime, true);
}

void BattlePieces::NextVoice()
{
	mSeconds++;
	mLoudness->UpdateAudio(mSeconds, mSeconds % 4);
}

void BattlePieces::OnCloseClick()
{
	BattlePiecesSgl::Hidden();
}
