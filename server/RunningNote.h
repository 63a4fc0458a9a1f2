#pragma once

#include <chrono>
#include <string>

// A small file beside the file with the gardens. It holds the web port of the server that keeps these gardens, so that
// each game finds its own. The server locks it while it runs, so that no two servers write to the same gardens.
class RunningNote {
public:
	// Makes the note and locks it. If another server has locked it, waits a little, as that one may just be ending.
	// Throws a std::runtime_error when it does not end, or when the note cannot be written.
	explicit RunningNote(const std::string &gardens, std::chrono::milliseconds patience = std::chrono::seconds(3));
	~RunningNote();
	RunningNote(const RunningNote &) = delete;

	// Writes the port into the note, once the server is ready.
	void Tell(int webPort);

	// Returns the web port of the server that keeps these gardens; 0 when none does, or it is not ready yet.
	static int Find(const std::string &gardens);

private:
	int mFile;
};
