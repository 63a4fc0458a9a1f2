#include "engine/MainQueue.h"

#include "engine/Guard.h"

#include <mutex>
#include <vector>

namespace {
std::mutex mutex;
// Never destroyed, for other threads may still answer while the program ends.
std::vector<std::function<void()>> &waiting = *new std::vector<std::function<void()>>();
}

void CallOnMain(std::function<void()> work)
{
	std::lock_guard lock(mutex);
	waiting.push_back(std::move(work));
}

void RunMainQueue()
{
	std::vector<std::function<void()>> due;
	{
		std::lock_guard lock(mutex);
		due.swap(waiting);
	}
	for (const auto &work : due)
		Guard(nullptr, "an answer", work);
}

void ClearMainQueue()
{
	std::vector<std::function<void()>> dropped;
	std::lock_guard lock(mutex);
	dropped.swap(waiting);
}
