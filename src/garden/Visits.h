#pragma once

#include <cstdint>
#include <vector>

namespace GSProto {
struct AccountAssets;
}
namespace Kept {
struct Unsaved;
}

// Finds out whether the garden was played on another device since this one's last visit. Each sign-in leaves a new
// number in a counter of the player that has no other use any more (eP_DDNAEventSequenceId). The next sign-in finds
// that number, or one of another device. BoardSession asks; the home server tells devices apart by it.
class Visits {
public:
	// From the page of this device, and onto it.
	void Load(const Kept::Unsaved &page);
	void Note(Kept::Unsaved &page) const;

	// A new connection. If this device has something to lose, nothing may be sent before the account has come.
	void SignIn(int secondsInApp, bool hasUnsaved);
	bool IsWaiting() const { return mIsWaiting; }
	// The first account after a sign-in tells where the last visit was, and a new one begins. Later ones tell nothing.
	enum Last { NotNew, Here, Elsewhere };
	Last HearAccount(const GSProto::AccountAssets &account);
	int Number() const { return mNumbers.back(); }

	// The same for all visits of a device; 0 for games that leave no number.
	static constexpr int DeviceOf(int number) { return number / NumbersOfDevice; }

private:
	static constexpr int NumbersOfDevice = 10'000;
	static int NewNumber();

	std::vector<std::int32_t> mNumbers; // the account has one of them, unless another device has been there
	int mSecondsInApp = -1;             // shows visits of older games: they leave no number, but more time
	bool mIsWaiting = false;
	bool mIsNew = false;
};
