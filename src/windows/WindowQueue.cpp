#include "windows/WindowQueue.h"

#include "engine/PerRun.h"
#include "engine/Time.h"
#include "engine/input/Touches.h"
#include "windows/HeldTasks.h"
#include "windows/Pause.h"
#include "windows/UIRootCacheManager.h"
#include "windows/enFuncName.h"

#include <algorithm>
#include <array>

namespace {
constexpr double LongPlay = 30; // seconds

PerRun<std::array<int, HeldTasks::Kinds>> held;

WindowTurn TurnOf(enFuncName window)
{
	const WindowRow *row = FindWindow(window);
	return row ? row->turn : WindowTurn::Next;
}

bool IsOpen(enFuncName window)
{
	return UIRootCacheManager::GetInstance().isUIExist(window);
}

// Whether a tag has a place of its own beside the board, as what explains an element has. All others share one.
bool HasOwnPlace(enFuncName tag)
{
	return tag == enFuncName_Tuvo_NoticeBox;
}
}

// Returns for how many seconds the player has played since his arrival or the last window.
double WindowQueue::PlayTime() const
{
	return mPlaysSince ? Time::Real() - *mPlaysSince : 0;
}

// Whether it is this window's turn. If not, others may pass it.
bool WindowQueue::IsDue(const Task &task) const
{
	if (HasOwnPlace(task.window)) // the last one may still lie there
		return !IsOpen(task.window);
	const WindowTurn turn = TurnOf(task.window);
	if (task.isOpened || turn < WindowTurn::OnArrival)
		return true;
	const bool isItsTime = turn == WindowTurn::OnArrival ? mHasJustCome || Pause::IsOn() : PlayTime() >= LongPlay;
	return isItsTime && !HeldTasks::Any(HeldTasks::Offers);
}

// Whether the window may open now that it is its turn. If not, all others wait, too.
bool WindowQueue::MayOpen(const Task &task) const
{
	const WindowTurn turn = TurnOf(task.window);
	if (turn == WindowTurn::Beside)
		return HasOwnPlace(task.window) || std::ranges::none_of(mTasks, [](const Task &other) {
			return other.isOpened && !HasOwnPlace(other.window);
		});
	const bool isFree = turn == WindowTurn::AfterPlay ? Pause::IsOn() : Input::IsHandAtRest();
	return isFree && !HeldTasks::Any(HeldTasks::Windows);
}

// Returns the window whose turn it is. A window that can wait lets later ones pass.
WindowQueue::Tasks::iterator WindowQueue::FindNext()
{
	const auto find = [&](WindowTurn last) {
		return std::ranges::find_if(
			mTasks, [&](const Task &task) { return !task.isOpened && TurnOf(task.window) <= last && IsDue(task); });
	};
	const auto first = find(WindowTurn::OnArrival);
	return first != mTasks.end() ? first : find(WindowTurn::AfterPlay);
}

void WindowQueue::OpenNext()
{
	// Some have closed since without a call of Remove.
	std::erase_if(mTasks, [](const Task &task) { return task.isOpened && !IsOpen(task.window); });
	const bool isPreparing =
		std::ranges::any_of(mTasks, [](const Task &task) { return task.isOpened && !task.isTold; });
	if (mIsOpening || isPreparing || HeldTasks::Any(HeldTasks::All))
		return;
	mIsOpening = true;
	while (true) {
		const auto next = FindNext();
		if (next == mTasks.end() || !MayOpen(*next) || IsOpen(next->window))
			break;
		std::rotate(mTasks.begin(), next, next + 1);
		const Task task = mTasks.front();
		try {
			task.open();
		} catch (...) {
			// The player might be unable to close a window that is only half built.
			UIRootCacheManager::DoPopDestroy(task.window, true, false);
			mIsOpening = false;
			throw;
		}
		if (IsOpen(task.window)) {
			if (const auto opened = Find(task.window); opened != mTasks.end())
				opened->isOpened = true;
			break;
		}
		Remove(task.window);
	}
	mIsOpening = false;
}

void WindowQueue::Clear()
{
	mTasks.clear();
	mPlaysSince.reset();
	mHasJustCome = true;
}

void WindowQueue::Add(enFuncName window, std::function<void()> open)
{
	mTasks.push_back({window, std::move(open)});
}

WindowQueue::Tasks::iterator WindowQueue::Find(enFuncName window)
{
	return std::ranges::find(mTasks, window, &Task::window);
}

void WindowQueue::Remove(enFuncName window)
{
	if (const auto task = Find(window); task != mTasks.end())
		mTasks.erase(task);
}

void WindowQueue::HasTold(enFuncName window)
{
	if (const auto task = Find(window); task != mTasks.end())
		task->isTold = true;
}

bool WindowQueue::IsWaiting(enFuncName window) const
{
	return std::ranges::count(mTasks, window, &Task::window) > 0;
}

bool WindowQueue::IsAnyWaitingBut(enFuncName window) const
{
	return std::ranges::any_of(mTasks, [=, this](const Task &task) {
		return task.window != window && TurnOf(task.window) < WindowTurn::AfterPlay && IsDue(task);
	});
}

bool WindowQueue::IsAnyDue() const
{
	return std::ranges::any_of(mTasks, [this](const Task &task) { return IsDue(task); });
}

bool WindowQueue::HasSomethingToTell() const
{
	return std::ranges::any_of(mTasks, [this](const Task &task) { return !task.isTold && IsDue(task); });
}

bool WindowQueue::IsToCome(enFuncName window) const
{
	return std::ranges::any_of(mTasks, [window](const Task &task) { return task.window == window && !task.isTold; });
}

void WindowQueue::HandleOpened(enFuncName window)
{
	if (TurnOf(window) != WindowTurn::Beside)
		mPlaysSince.reset();
}

void WindowQueue::HandleClosed(enFuncName window)
{
	if (TurnOf(window) != WindowTurn::Beside)
		mPlaysSince.reset(); // a drag that began before the window opened may have ended under it
}

void WindowQueue::HandlePlay()
{
	mHasJustCome = false;
	if (!mPlaysSince)
		mPlaysSince = Time::Real();
}

HeldTasks::HeldTasks(What what) : mWhat(what)
{
	(*held)[mWhat]++;
}

HeldTasks::~HeldTasks()
{
	(*held)[mWhat]--;
}

bool HeldTasks::Any(What what)
{
	return (*held)[what] > 0;
}
