#pragma once

#include "engine/Component.h"
#include "engine/input/Gestures.h"

#include <string_view>

// The screen to which a sign on a battle's map leads.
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

// A sign on a battle's map. Its name is the object "text" beside it. The signs of the team and the arena also have a
// red dot, "ic_sign", which shows while there is news.
class FunctionOperation : public Component {
public:
	// Called by FunctionManager. So far a sign opens nothing, so OnBtnUp is empty.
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
	Vec2 pos{0}; // the place of the last touch, in pixels

	DESCRIBED(FunctionOperation, Component)
};

// Finds out which sign of the map the player touches, and calls it. Touches on the screens above the map never get
// here.
class FunctionManager : public Component {
protected:
	void OnCreated() override;

private:
	void OnBtnDown(const Gesture &gesture);
	void OnBtnUp(const Gesture &gesture);

	DESCRIBED(FunctionManager, Component)
};
