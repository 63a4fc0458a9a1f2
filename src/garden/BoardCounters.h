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
	int iCurrentValue;
	int iChangeValue; // below 0 when something has gone; what the server tells of earlier gains is none
	bool isUI;        // pos lies on the screen, not on the board
};

// What the player has gathered: gold, energy, experience, and counts of what was done. The server tells the figures
// once after the login. From then on they are the board's, and every change goes up to the server; only the diamonds
// always stay the server's. They outlive the board's scene.
//
// Whoever changes a counter has done all that is needed: it says so itself, once, by EVENT_UI_PROPERTY_REFRESH.
class BoardCounters {
public:
	static BoardCounters &GetInstance();

	// -1 while the server has not told it yet.
	int Get(ePropId id) const;
	bool IsKnown(ePropId id) const { return Get(id) >= 0; }
	// What is gained before the counter is known is added once it is. No counter falls below 0. From a place of the
	// board, the gain is seen to fly.
	void Add(ePropId id, int change, Vec3 from = Vec3(0));
	void Set(ePropId id, int value);
	// What has been gained since the last question.
	double TakeGains(ePropId id) { return std::exchange(mCounters.at(id).gains, 0); }
	// To the energy of the festival while one is open, and otherwise to that of the home map: the island has none.
	static void AddEnergy(int addValue);
	void PassTime(double seconds);

	// A figure from the server's account of everything. It counts where the board does not know better.
	void SetFromServer(ePropId id, int value);
	// After a login the server tells most counters anew. Nothing is forgotten while something has not been saved.
	void ResetProps();
	// Another player has signed in.
	void ForgetAll();

	// All counters go up in one text, one upload at a time, and again after one that failed.
	bool IsUploadDue() const { return mIsChanged && !mIsUploading && IsComplete(); }
	bool IsComplete() const; // none is unknown
	std::string BeginUpload();
	void EndUpload(bool isSaved);
	bool HasUnsaved() const { return mIsChanged || mIsUploading; }
	// All of them as they go up, and back again: the server does not have these yet.
	std::string ToText() const;
	void Restore(const std::string &text);

private:
	struct Counter {
		double value = -1; // whole but for the time
		double aside = 0;  // gained while unknown
		double gains = 0;  // since TakeGains
		int told = -1;     // also while the server has yet to tell it anew
	};
	void Store(ePropId id, double value);
	void Tell(ePropId id, int gain = 0, Vec3 from = Vec3(0));

	std::array<Counter, eP_Num> mCounters;
	bool mIsChanged = false;
	bool mIsUploading = false;
};
