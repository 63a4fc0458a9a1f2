#pragma once

#include "engine/Component.h"
#include "engine/input/Gestures.h"

#include <string_view>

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

// A sign that stands on the map, with its name "text" beside it. Those of the team and the arena wear a red dot,
// "ic_sign" beside them, while there is news.
class FunctionOperation : public Component {
public:
	// Called by FunctionManager. A sign leads nowhere yet, so letting it go does nothing.
	void OnBtnDown(const Gesture &gesture) { pos = gesture.position; }
	void OnBtnUp(const Gesture &) {}
	Vec2 PressedAt() const { return pos; }

protected:
	void OnCreated() override;

private:
	void HandleFightTeamRedEvent();
	void HandleQueryArenaRecordEvent();
	void ShowRedDot(bool isShown);
	Ref<Object> Beside(std::string_view name) const;

	TuvoFuncitonOperation mType = TuvoFuncitonOperation_Fight;
	Vec2 pos{0}; // of the last touch, in pixels

	DESCRIBED(FunctionOperation, Component)
};

// Brings touches to the signs of its map. What lies on a screen above them never gets here.
class FunctionManager : public Component {
protected:
	void OnCreated() override;

private:
	void OnBtnDown(const Gesture &gesture);
	void OnBtnUp(const Gesture &gesture);

	DESCRIBED(FunctionManager, Component)
};
