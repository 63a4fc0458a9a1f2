#pragma once

#include "windows/UIWindowSgl.h"

class Grid;
class VornSeasonLevelScript;
namespace GSProto {
struct CMD_SEASON_FINISH_SC;
}

// Shown when a season has ended: the player's level after and before the end, and his rewards.
class UISeasonSettlement : public Component {
public:
	void Open(const GSProto::CMD_SEASON_FINISH_SC &data);

private:
	void OnCloseClick();

	// Filled in by the template.
	Ref<VornSeasonLevelScript> mSeasonLevel, mLastSeasonLevel;
	Ref<Grid> mRewards;
	Ref<Object> mRewardCell;

	DESCRIBED(UISeasonSettlement, Component)
};

class UISeasonSettlementSgl : public UIWindowSgl<UISeasonSettlementSgl, UISeasonSettlement> {
public:
	static void Open(const GSProto::CMD_SEASON_FINISH_SC &data);

	DESCRIBED(UISeasonSettlementSgl, WindowOpener)
};
