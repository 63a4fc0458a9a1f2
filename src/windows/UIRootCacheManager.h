#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Object.h"
#include "windows/WindowQueue.h"
#include "windows/Windows.h"

#include <functional>
#include <optional>
#include <vector>

class FenroUI;

enum class UIPriority { Top = 18, High, Default, Low, Bottom };

// One open screen.
struct Func {
	enFuncName mFunc{};
	Ref<Object> mObj; // the screen's object, or the opener of an older window, which passes its state on
	UIPriority mPriority = UIPriority::Default;
	bool isHideBottom = false;
	float mBackdrop = 1; // how dark the screen's own backdrop is; over others it is fainter

	// Whether the screen is closed. One that will be destroyed at the end of this frame counts as closed, as the same
	// screen may be opened again within the frame.
	bool IsGone() const { return !mObj || mObj->IsMarked(); }
};

// The argument of EVENT_UI_STACK_CHANGE.
struct EventArgs_UI_STACK_Change {
	std::optional<Func> mOldTopFunc, NowTopFunc;
	bool bIsPush = false;
};

// The stack of open screens, the last one on top. The screens over the boards are not on it. Windows that wait for
// their turn are in the queue (WindowQueue); the next one opens when all others are closed, in whatever way. All
// windows lie below the scene's object "UIRootCache". Screens open and close through their base class (FenroUI.h).
class UIRootCacheManager : public QVMonoSignleton<UIRootCacheManager> {
public:
	// Destroys all screens, empties the queue, and drops the callbacks of PayAtEnd without calling them.
	void Initlize();

	// Returns the screen of this class, and opens it when it is not open yet. Returns null while there is no
	// "UIRootCache", or no template.
	template <class T>
	static Ref<T> GetFunc()
	{
		Ref<Object> object = GetInstance().Open(T::StaticDescription().Name());
		return object ? object->Get<T>() : nullptr;
	}
	// Returns the screen of this class, or null when it is not open.
	template <class T>
	static Ref<T> GetFuncNoCreate()
	{
		const WindowRow *row = FindWindow(T::StaticDescription().Name());
		Ref<Object> object = row ? GetInstance().Find(row->id) : nullptr;
		return object ? object->Get<T>() : nullptr;
	}

	// Closes a screen as its own close button would.
	static void Close(enFuncName fn);
	template <class T>
	static void Close()
	{
		if (const WindowRow *row = FindWindow(T::StaticDescription().Name()))
			Close(row->id);
	}

	// Puts a window that opens by itself into the queue, where it waits for its turn. WindowQueue.h explains the next
	// functions, too.
	static void OpenTask(enFuncName fn, std::function<void()> open);
	static void DoRemoveTask(enFuncName fn) { GetInstance().mQueue.Remove(fn); }
	bool isExistTask() const { return mQueue.IsAnyDue(); }
	bool isExistTask(enFuncName fn) const { return mQueue.IsWaiting(fn); }
	bool isExistTaskNoIncluding(enFuncName fn) const { return mQueue.IsAnyWaitingBut(fn); }
	// Whether a window is open, or one waits that has to be shown before a tutorial may begin.
	bool IsBusy() const { return IsWindowOpen() || mQueue.HasSomethingToTell(); }
	bool IsToCome(enFuncName fn) const { return mQueue.IsToCome(fn); }
	static void HasTold(enFuncName fn) { GetInstance().mQueue.HasTold(fn); }
	bool IsPlaying() const { return mQueue.IsPlaying(); }
	// Called when the player touches the board, even while he has something to watch there, such as new land.
	void HandlePlay() { mQueue.HandlePlay(); }

	// Puts a screen on top of all that have no higher priority.
	static void DoPush(Func func, bool IsHideBottom, UIPriority priority = UIPriority::Default);
	// Takes the top screen off the stack, but leaves its object alone. With a number, does so only when the top screen
	// has this number.
	static void DoPop();
	static bool DoPop(enFuncName fn);
	// End all screens over this one; the first function also ends the screen itself.
	static void DoPopUntil(enFuncName fn) { GetInstance().PopDestroyUntil(fn, true); }
	static void DoPopUntilUnLess(enFuncName fn) { GetInstance().PopDestroyUntil(fn, false); }
	// Closes a screen in the normal way: its object is destroyed or only hidden, and the next screen of the queue
	// opens.
	static void DoPopDestroy(enFuncName fn, bool isDestory, bool isRemoveImmediately);
	// Ends all screens at once. Those that wait in the queue still come.
	static void DoClear() { GetInstance().Clear(); }
	// Ends all windows that cover the board. Tags beside it stay: what they tell would be lost.
	static void ClearBoard();
	// Empties the queue when the map changes, as the waiting windows are about the old map.
	static void ForgetTasks() { GetInstance().mQueue.Clear(); }
	// Puts a message box, which is not on the stack, over all windows. They are darkened while it is open.
	static void LieOverAll(const Ref<Object> &box);
	// Registers `pay`, which is called when an open screen ends, see FenroUI::AtEnd.
	static void PayAtEnd(Object &screen, std::function<void()> pay);
	// Handles the back key: presses the button that closes the topmost window or message box. A question that has to be
	// answered stays. Returns false when there was nothing to close.
	static bool GoBack();

	bool isUIExist(enFuncName fn) const;
	// Whether a window is open that covers the board. Tags beside the board do not count.
	bool IsWindowOpen() const;
	std::optional<Func> Peek() const;
	// Returns the lowest depth of a window's panels; 0 when it has none.
	static int CalcDepth(const Object &window);

	// Opens the help that an element of the board names; nothing when there is no such help.
	static void OpenBlockUI(int iFuncID, int iNoticeID, int iBlockID);

protected:
	void OnLate() override;

private:
	struct Debt {
		Ref<Object> screen;
		std::function<void()> pay;
	};

	Ref<Object> Open(std::string_view className);
	Ref<Object> Find(enFuncName fn) const;
	void Push(Func func);
	void PopDestroyUntil(enFuncName fn, bool isItselfToo);
	void Clear();
	void ForgetGone();
	void SetFuncActiveState();
	void ShowLook();
	void OpenNext();
	void NoticePlayer();
	void PayDebts();
	void TellChange(std::optional<Func> old, bool isPush);

	std::vector<Func> mFuncList;
	WindowQueue mQueue;
	std::vector<Debt> mDebts;

	DESCRIBED(UIRootCacheManager, Component)
};
