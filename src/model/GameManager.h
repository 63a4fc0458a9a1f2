#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Ref.h"

#include <string>
#include <string_view>

class Actor;
struct PriceOfTime;

// Holds the player who is signed in, from the first login to the end of the run.
class GameManager : public QVMonoSignleton<GameManager> {
public:
	// Null before the first login.
	Ref<Actor> mActor;
	Ref<Actor> GetActor() const { return mActor; }
	// Replaces the player by a new one. mActor is null when his data cannot be created.
	void CreateActorFromNet();
	// Returns whether the player has this much of a currency: 1 gold, 2 diamonds, 3 cocoa beans.
	bool CheckMoney(int kind, int amount) const;

	int iLoadTextIndex = 1; // the tip that the loading picture showed last

	// Older names of functions that have files of their own now: PlayerNotes, PriceOfTime, TimeTexts, VersionData,
	// BattleGuides, ActivityManager, PlayerFactory.
	static void SetPlayerPrefs(std::string_view name, std::string_view value);
	static std::string GetPlayerPrefs(std::string_view name);
	static int GetPlayerPrefsNum(std::string_view name);
	static PriceOfTime TimeToCost(int seconds);
	static std::string GetDscTimeOnLineDes(int seconds);
	static std::string GetDscTimeAfterDes(int seconds);
	static std::string GetDscTimeDes(int seconds);
	static int VersionString2Int(std::string_view version);
	static bool GetGuideOpen(int kind);
	static void SetGuideOpen(int kind);
	static bool QueryFenroActivityState(int kind);
	static bool QueryActivityState(int kind);
	static std::string GetGlobalstrByKey(int key);

private:
	Owned<Actor> mOwnActor;

	DESCRIBED(GameManager, Component)
};
