#include "engine/MainQueue.h"

#include "engine/Guard.h"

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <vector>

namespace {
std::mutex queueLock;
// Never destroyed, as other threads may still answer while the program ends.
std::vector<std::function<void()>> &waiting = *new std::vector<std::function<void()>>();
std::condition_variable &news = *new std::condition_variable();
bool hasNews = false;

int expectedAnswers = 0; // used by the main thread only
constexpr std::chrono::milliseconds LongestWait{500};
}

void CallOnMain(std::function<void()> work)
{
	{
		std::lock_guard lock(queueLock);
		waiting.push_back(std::move(work));
	}
	WakeMain();
}

void RunMainQueue()
{
	std::vector<std::function<void()>> due;
	{
		std::lock_guard lock(queueLock);
		due.swap(waiting);
		hasNews = false;
	}
	for (const auto &work : due)
		Guard(nullptr, "an answer", work);
}

void ExpectAnswers(int count)
{
	expectedAnswers += count;
}

void AnswerHasCome()
{
	expectedAnswers = std::max(0, expectedAnswers - 1);
}

void WaitForAnswers()
{
	if (expectedAnswers == 0)
		return;
	std::unique_lock lock(queueLock);
	if (!news.wait_for(lock, LongestWait, [] { return hasNews; }))
		expectedAnswers = 0;
}

void WakeMain()
{
	std::lock_guard lock(queueLock);
	hasNews = true;
	news.notify_one();
}

void ClearMainQueue()
{
	expectedAnswers = 0;
	std::vector<std::function<void()>> dropped;
	std::lock_guard lock(queueLock);
	dropped.swap(waiting);
}
