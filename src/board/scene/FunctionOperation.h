#pragma once

#include "engine/Component.h"

class Value;

// What a sign on a battle's map leads to.
enum TuvoFuncitonOperation {
	TuvoFuncitonOperation_Fight,
	TuvoFuncitonOperation_Expedition,
	TuvoFuncitonOperation_RiskClass,
	TuvoFuncitonOperation_Shop,
	TuvoFuncitonOperation_FightTeam,
	TuvoFuncitonOperation_Arean,
	TuvoFuncitonOperation_UpgradeBuild,
	TuvoFuncitonOperation_DailyGift,
	TuvoFuncitonOperation_ForeignLand,
	TuvoFuncitonOperation_Smithy,
};

// A sign that stands on the map. Those of the team and the arena wear a red dot, "ic_sign" beside them, while there is
// news.
class FunctionOperation : public Component {
protected:
	void OnCreated() override;

private:
	void HandleFightTeamRedEvent(int, const Value &);
	void HandleQueryArenaRecordEvent(int, const Value &);
	void ShowRedDot(bool isShown);

	TuvoFuncitonOperation mType = TuvoFuncitonOperation_Fight;

	DESCRIBED(FunctionOperation, Component)
};
