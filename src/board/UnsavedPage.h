#pragma once

#include <string>

namespace Kept {
struct Unsaved;
}

// A file of this device with all that the server does not have yet of a player, as it was at one moment. Each account
// on each server has a page of its own. A page is ignored when it is damaged, or when its file can no longer be
// replaced, as the same content would then be applied again at each start. Then the server's garden counts.
class UnsavedPage {
public:
	// Reads the page that the last run of the game has left for this account. Returns an empty one if there is none.
	Kept::Unsaved Open(const std::string &account);
	void Close() { *this = {}; }
	bool IsOpen() const { return !mAccount.empty(); }
	const std::string &Account() const { return mAccount; }

	// Whether the page should be written again: once a second, if the last one is on the disk.
	bool IsDue() const;
	void BeDue() { mWriteAt = 0; }
	// Replaces the page when something on it has changed. With nothing to keep it becomes empty.
	void Write(Kept::Unsaved content);

private:
	std::string mAccount;
	std::string mName;    // the name of the page
	std::string mWritten; // its content when it was last written
	double mWriteAt = 0;  // seconds of real time
};
