#pragma once

#include <condition_variable>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

// Up to three threads that help to paint large pictures. They come when they are first needed and stay: a frame is over
// sooner than four new ones have begun.
class PaintCrew {
public:
	~PaintCrew();

	// Calls the work here and on the others at once, and returns when all who have begun are done. It must know by
	// itself what is left to do: some may come late or never.
	void Share(const std::function<void()> &work);

private:
	void Start();
	void Help();
	void WaitForAll();

	std::mutex mMutex;
	std::condition_variable mBegin, mEnd;
	const std::function<void()> *mWork = nullptr; // while there is any
	int mRound = 0;
	int mBusy = 0;
	bool mIsOver = false;
	std::vector<std::thread> mHelpers;
};
