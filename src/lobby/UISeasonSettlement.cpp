#include "lobby/UISeasonSettlement.h"

#include "config/AwardList.h"
#include "engine/ui/Grid.h"
#include "lobby/Lobby.h"
#include "lobby/cells/VornSeasonLevelScript.h"
#include "records/gs_battle_result.h"
#include "records/gs_shared.h"
#include "screens/home/RewardCells.h"

DESCRIBE(UISeasonSettlement, mSeasonLevel, mLastSeasonLevel, mRewards, mRewardCell, OnCloseClick)
DESCRIBE(UISeasonSettlementSgl)

using GSProto::AwardUnit;

namespace {
std::string ListOf(const std::vector<RecordRef<AwardUnit>> &awards)
{
	std::vector<Award> list;
	for (const auto &award : awards)
		list.push_back({award->iType, award->iId, award->iVal});
	return WriteAwardList(list);
}

// No server ends a season here, so the lobby makes up an ended one.
const LobbyDoor seasonDoor(61512, [] {
	GSProto::CMD_SEASON_FINISH_SC season{.iCup = 320, .iCupBeforeSeason = 120};
	season.awardList = {AwardUnit{.iType = GSProto::enAwardType_Prop, .iId = 1, .iVal = 500},
		AwardUnit{.iType = GSProto::enAwardType_Prop, .iId = 2, .iVal = 10}};
	UISeasonSettlementSgl::Open(season);
});
}

void UISeasonSettlementSgl::Open(const GSProto::CMD_SEASON_FINISH_SC &data)
{
	if (Ref<UISeasonSettlement> window = UIWindowSgl::Open())
		window->Open(data);
}

void UISeasonSettlement::Open(const GSProto::CMD_SEASON_FINISH_SC &data)
{
	mSeasonLevel->SetDisplay(data.iCup, false, true);
	mLastSeasonLevel->SetDisplay(data.iCupBeforeSeason, false, true);
	rewardCells::Show(*mRewards, mRewardCell, ListOf(data.awardList));
}

void UISeasonSettlement::OnCloseClick()
{
	UISeasonSettlementSgl::PopHidden();
}
