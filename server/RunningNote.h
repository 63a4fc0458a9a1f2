#pragma once

#include <chrono>
#include <string>

// Beside each file of gardens lies a note that says where its server listens. It belongs to one server at a time, so no
// two keep the same gardens, and whoever starts the game finds its own.
class RunningNote {
public:
	// A server that is just ending gets some time for it. A std::runtime_error when another one keeps these gardens, or
	// when there is no place for the note.
	explicit RunningNote(const std::string &gardens, std::chrono::milliseconds patience = std::chrono::seconds(3));
	~RunningNote();
	RunningNote(const RunningNote &) = delete;

	void Tell(int webPort);

	// 0 when no server keeps these gardens, or not yet.
	static int Find(const std::string &gardens);

private:
	int mFile;
};
