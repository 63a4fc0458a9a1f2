#pragma once

#include <filesystem>
#include <functional>
#include <mutex>
#include <set>
#include <string>

namespace packer {

// Keeps what is slow to make, such as drawn pictures and music, for the next run. A recipe is all that a thing is made
// from: while it and the packer stay the same, the thing is used again.
class Workshop {
public:
	explicit Workshop(std::filesystem::path folder);

	// Returns what `make` returns, or has returned for the same recipe in an earlier run. Any number of threads may
	// call this at once.
	std::string Make(const std::string &recipe, const std::function<std::string()> &make);
	// Deletes what this run has not asked for.
	void CleanUp();

private:
	std::filesystem::path mFolder;
	std::mutex mLock;
	std::set<std::string> mUsed;
};

// Runs the task for 0, 1, .. count - 1, on all processors. The first failure ends the loop and is rethrown.
void ForEachAtOnce(int count, const std::function<void(int)> &task);

}
