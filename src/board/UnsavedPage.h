#pragma once

#include <string>

namespace Kept {
struct Unsaved;
}

// The page of this device on which stands what the server does not have yet of a player, all of it as it was at one
// moment. Each account on each server has its own. A game that begins is never worse off with the page than without:
// what is damaged is not read, and what cannot be replaced any more is not read either, for it would happen again at
// each start. Then the server's garden counts.
class UnsavedPage {
public:
	// Gives what the last game has left for this account, or an empty page.
	Kept::Unsaved Open(const std::string &account);
	void Close() { *this = {}; }
	bool IsOpen() const { return !mAccount.empty(); }
	const std::string &Account() const { return mAccount; }

	// Once a second, if the last one is safe by then.
	bool IsDue() const;
	void BeDue() { mWriteAt = 0; }
	// Replaces the page when something on it has changed. With nothing to keep it becomes empty.
	void Write(Kept::Unsaved content);

private:
	std::string mAccount;
	std::string mName;    // of the page
	std::string mWritten; // as it was written last
	double mWriteAt = 0;  // seconds of real time
};
