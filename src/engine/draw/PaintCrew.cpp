#include "engine/draw/PaintCrew.h"

#include <algorithm>
#include <system_error>

PaintCrew::~PaintCrew()
{
	{
		std::lock_guard lock(mMutex);
		mIsOver = true;
	}
	mBegin.notify_all();
	for (std::thread &helper : mHelpers)
		helper.join();
}

void PaintCrew::Start()
{
	try {
		for (unsigned i = 1; i < std::min(4u, std::thread::hardware_concurrency()); i++)
			mHelpers.emplace_back(&PaintCrew::Help, this);
	} catch (const std::system_error &) {
		// The threads that could be started do all the work.
	}
}

void PaintCrew::Share(const std::function<void()> &work)
{
	if (mHelpers.empty())
		Start();
	{
		std::lock_guard lock(mMutex);
		mWork = &work;
		mRound++;
	}
	mBegin.notify_all();
	try {
		work();
	} catch (...) {
		WaitForAll();
		throw;
	}
	WaitForAll();
}

void PaintCrew::WaitForAll()
{
	std::unique_lock lock(mMutex);
	mWork = nullptr;
	mEnd.wait(lock, [this] { return mBusy == 0; });
}

void PaintCrew::Help()
{
	std::unique_lock lock(mMutex);
	for (int round = 0;;) {
		mBegin.wait(lock, [&] { return mIsOver || (mWork && mRound != round); });
		if (mIsOver)
			return;
		round = mRound;
		const std::function<void()> &work = *mWork;
		mBusy++;
		lock.unlock();
		work();
		lock.lock();
		if (--mBusy == 0)
			mEnd.notify_one();
	}
}
