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
// that number, or one of another device. BoardSession uses this class. The home server tells devices apart by the same
// numbers.
class Visits {
public:
	// Read what is needed from the page of this device, and write it there.
	void Load(const Kept::Unsaved &page);
	void Note(Kept::Unsaved &page) const;

	// To be called after each sign-in. If this device has something to lose, nothing may be sent before the server's
	// account has come: until then IsWaiting is true.
	void SignIn(int secondsInApp, bool hasUnsaved);
	bool IsWaiting() const { return mIsWaiting; }
	enum Last { NotNew, Here, Elsewhere };
	// To be called with each account that the server sends. The first one after a sign-in tells whether the last visit
	// was on this device or elsewhere, and a new visit begins. Later ones tell nothing new.
	Last HearAccount(const GSProto::AccountAssets &account);
	int Number() const { return mNumbers.back(); }

	// Returns the part of a visit's number that all visits of one device share; 0 for games that leave no number.
	static constexpr int DeviceOf(int number) { return number / NumbersOfDevice; }

private:
	static constexpr int NumbersOfDevice = 10'000;
	static int NewNumber();

	std::vector<std::int32_t> mNumbers; // the account has one of them, unless another device has been there
	int mSecondsInApp = -1;             // shows visits of older games: they leave no number, but more time
	bool mIsWaiting = false;
	bool mIsNew = false;
};
