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
	Ref<Object> mObj; // of the screen, or the opener of an older window, which passes its state on
	UIPriority mPriority = UIPriority::Default;
	bool isHideBottom = false;
	float mBackdrop = 1; // how dark the screen's own backdrop is; over others it is fainter

	// A screen that will be destroyed at the end of this frame is gone already: the same one may open again meanwhile.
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
	// Destroys all screens, and forgets those that wait and what the end of any would bring.
	void Initlize();

	// The screen of this class, opened when it is not open yet. None while there is no "UIRootCache", or no template.
	template <class T>
	static Ref<T> GetFunc()
	{
		Ref<Object> object = GetInstance().Open(T::StaticDescription().Name());
		return object ? object->Get<T>() : nullptr;
	}
	// Only when it is open.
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

	// For a window that opens by itself: it waits for its turn. WindowQueue.h explains the next functions, too.
	static void OpenTask(enFuncName fn, std::function<void()> open);
	static void DoRemoveTask(enFuncName fn) { GetInstance().mQueue.Remove(fn); }
	bool isExistTask() const { return mQueue.IsAnyDue(); }
	bool isExistTask(enFuncName fn) const { return mQueue.IsWaiting(fn); }
	bool isExistTaskNoIncluding(enFuncName fn) const { return mQueue.IsAnyWaitingBut(fn); }
	// A window is open, or there is something to tell before a tutorial may begin.
	bool IsBusy() const { return IsWindowOpen() || mQueue.HasSomethingToTell(); }
	static void HasTold(enFuncName fn) { GetInstance().mQueue.HasTold(fn); }

	// Puts a screen on top of all that have no higher priority.
	static void DoPush(Func func, bool IsHideBottom, UIPriority priority = UIPriority::Default);
	// Takes the top screen off without touching its object; with a number, only when it is this one.
	static void DoPop();
	static bool DoPop(enFuncName fn);
	// Ends all screens over this one; the first also ends the screen itself.
	static void DoPopUntil(enFuncName fn) { GetInstance().PopDestroyUntil(fn, true); }
	static void DoPopUntilUnLess(enFuncName fn) { GetInstance().PopDestroyUntil(fn, false); }
	// How a screen normally leaves: its object is destroyed or only hidden, and the next waiting one opens.
	static void DoPopDestroy(enFuncName fn, bool isDestory, bool isRemoveImmediately);
	// Ends all screens at once. Those that wait in the queue still come.
	static void DoClear() { GetInstance().Clear(); }
	// Empties the queue. For a change of maps, as the windows that wait have to do with the old one.
	static void ForgetTasks() { GetInstance().mQueue.Clear(); }
	// A message box is not on the stack. While it is open, the windows below it are darkened.
	static void LieOverAll(const Ref<Object> &box);
	// What the end of an open screen brings, see FenroUI::AtEnd.
	static void PayAtEnd(Object &screen, std::function<void()> pay);
	// The back key: presses what closes the topmost window, message boxes included. A question that has to be answered
	// stays. False when nothing is open.
	static bool GoBack();

	bool isUIExist(enFuncName fn) const;
	// One that covers the board; tags beside it do not.
	bool IsWindowOpen() const;
	std::optional<Func> Peek() const;
	// The lowest depth of a window's panels; 0 when it has none.
	static int CalcDepth(const Object &window);

	// Opens the help that an element of the board names; nothing when there is no such help.
	static void OpenBlockUI(int iFuncID, int iNoticeID, int iBlockID);

protected:
	void OnCreated() override;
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
	void HandleBlockMoved() { mQueue.HandleMove(); }
	void PayDebts();
	void TellChange(std::optional<Func> old, bool isPush);

	std::vector<Func> mFuncList;
	WindowQueue mQueue;
	std::vector<Debt> mDebts;

	DESCRIBED(UIRootCacheManager, Component)
};
