#pragma once

#include "config/Currencies.h"
#include "engine/Math.h"

#include <array>
#include <string>
#include <utility>

// What EVENT_UI_PROPERTY_REFRESH carries: a counter has changed, and its icons may fly from where that happened.
struct EventArgs_UIPropertyRefresh {
	ePropId propkId;
	Vec3 pos;
	int iCurrentValue; // the counter's value; with isUI, the amount that flies
	int iChangeValue;  // below 0 when the value has fallen; 0 when it was only set to a higher one
	bool isUI;         // pos lies on the screen, not on the board
};

// The player's counters: gold, energy, experience, and counts of what was done. The server sends their values once
// after the login. From then on the game keeps them, and uploads all of them after a change of an important one
// (Currency::StartsUpload); only the diamonds are always kept by the server. The counters outlive the board's scene.
//
// Each change is announced here, once, by EVENT_UI_PROPERTY_REFRESH; callers need do nothing more.
class BoardCounters {
public:
	static BoardCounters &GetInstance();

	// Returns a counter, or -1 until the server has sent it.
	int Get(ePropId id) const;
	bool IsKnown(ePropId id) const { return Get(id) >= 0; }
	// Changes a counter, but never to less than 0. Changes before the server has sent the counter are added to it
	// later. With `from`, a place on the board, the player sees the gain fly from there.
	void Add(ePropId id, int change, Vec3 from = Vec3(0));
	void Set(ePropId id, int value);
	// Returns what the counter has gained since the last call.
	double TakeGains(ePropId id) { return std::exchange(mCounters.at(id).gains, 0); }
	// On a festival's map, adds to the festival's energy; elsewhere to the home map's energy, as the island has none of
	// its own.
	static void AddEnergy(int addValue);
	void PassTime(double seconds);

	// Takes over a value from the server's account. Most values are ignored once the game knows the counter.
	void SetFromServer(ePropId id, int value);
	// After a login the server sends most counters again, so they become unknown, unless there are unsaved changes.
	void ResetProps();
	// To be called when another player signs in: all counters become unknown.
	void ForgetAll();

	// All counters are uploaded in one text, one upload at a time; one that failed is repeated.
	bool IsUploadDue() const { return mIsChanged && !mIsUploading && IsComplete(); }
	bool IsComplete() const; // all counters that are uploaded are known
	std::string BeginUpload();
	void EndUpload(bool isSaved);
	bool HasUnsaved() const { return mIsChanged || mIsUploading; }
	// Returns the text that an upload sends.
	std::string ToText() const;
	// Loads counters that were kept on this device, because the server does not have them yet.
	void Restore(const std::string &text);

private:
	struct Counter {
		double value = -1; // a whole number, except for the time in the game
		double aside = 0;  // gained while the value is unknown
		double gains = 0;  // gained since the last call of TakeGains
		int told = -1;     // the value that was announced last
	};
	void Store(ePropId id, double value);
	void Tell(ePropId id, int gain = 0, Vec3 from = Vec3(0));

	std::array<Counter, eP_Num> mCounters;
	bool mIsChanged = false;
	bool mIsUploading = false;
};
