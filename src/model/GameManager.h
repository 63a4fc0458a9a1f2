#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Ref.h"

#include <string>
#include <string_view>

class Actor;

// Holds the player who is signed in, from the first login to the end of the run, and keeps the small notes of that
// player on this device.
class GameManager : public QVMonoSignleton<GameManager> {
public:
	// None before the first login.
	Ref<Actor> mActor;
	Ref<Actor> GetActor() const { return mActor; }
	// A new player in place of the old one. It stays none when the player's data cannot be made.
	void CreateActorFromNet();

	// Notes of this player in this zone. Before the login none are kept, and all are empty.
	void SetPlayerPrefs(std::string_view name, std::string_view value);
	void SetPlayerPrefs(std::string_view name, int value);
	std::string GetPlayerPrefs(std::string_view name) const;
	int GetPlayerPrefsNum(std::string_view name) const;

	// The text of a key of the table "Global".
	static std::string GetGlobalstrByKey(int key);

	// What it costs to skip some seconds: gold while the activity runs that speeds up for gold, else diamonds.
	struct Cost {
		int currency;        // 1 gold, 2 diamonds
		std::string picture; // of the currency
		int cost;
	};
	static Cost TimeToCost(int seconds);
	// Whether the player has so much of 1 gold, 2 diamonds, 3 cocoa beans.
	bool CheckMoney(int kind, int amount) const;

	// Whether an activity runs (eActivityType), and whether it does for this player, who must have come some way.
	static bool QueryFenroActivityState(int kind);
	static bool QueryActivityState(int kind);

	// How long ago it was, in the largest unit that fits: "online 3 days ago", "3 days".
	static std::string GetDscTimeOnLineDes(int seconds);
	static std::string GetDscTimeAfterDes(int seconds);
	static std::string GetDscTimeDes(int seconds);

	// A version in one number, as the server wants it; 0 when the text has fewer than three parts.
	static int VersionString2Int(std::string_view version);

	// Which guides of the older battle modes are done, or not yet due.
	bool GetGuideOpen(int kind) const;
	void SetGuideOpen(int kind);

	int iLoadTextIndex = 1; // the tip that the loading picture showed last

private:
	// Empty without a player.
	std::string KeyOfPlayer(std::string_view name) const;

	Owned<Actor> mOwnActor;

	DESCRIBED(GameManager, Component)
};
