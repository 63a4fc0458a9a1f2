#pragma once

#include <chrono>
#include <string>

// Beside each file of gardens lies a note that says where its server listens. The server holds a lock on the note, so
// no two servers keep the same gardens, and each game finds its own.
class RunningNote {
public:
	// Waits a little for a server that is just ending. A std::runtime_error when another one keeps these gardens, or
	// when the note cannot be written.
	explicit RunningNote(const std::string &gardens, std::chrono::milliseconds patience = std::chrono::seconds(3));
	~RunningNote();
	RunningNote(const RunningNote &) = delete;

	void Tell(int webPort);

	// 0 when no server keeps these gardens, or not yet.
	static int Find(const std::string &gardens);

private:
	int mFile;
};
