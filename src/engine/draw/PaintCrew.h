#pragma once

#include <condition_variable>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

// Up to three threads that help to paint large pictures. They are started when they are first needed, and kept:
// starting them each time would take longer than a frame.
class PaintCrew {
public:
	~PaintCrew();

	// Calls the work here and on the other threads at once, and returns when all that have begun it are done. The work
	// itself must keep track of what is left to do, as some threads may come late or never.
	void Share(const std::function<void()> &work);

private:
	void Start();
	void Help();
	void WaitForAll();

	std::mutex mMutex;
	std::condition_variable mBegin, mEnd;
	const std::function<void()> *mWork = nullptr; // null while there is no work
	int mRound = 0;
	int mBusy = 0;
	bool mIsOver = false;
	std::vector<std::thread> mHelpers;
};
