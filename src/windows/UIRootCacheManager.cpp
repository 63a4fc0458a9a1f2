#include "windows/UIRootCacheManager.h"

#include "config/QVAudioSgl.h"
#include "core/AssetBundleMgr.h"
#include "core/GlobalEventManager.h"
#include "engine/Guard.h"
#include "engine/Log.h"
#include "engine/PerRun.h"
#include "engine/World.h"
#include "engine/input/Touches.h"
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "windows/BackKey.h"
#include "windows/FenroUI.h"
#include "windows/HeldTasks.h"
#include "windows/Pause.h"
#include "windows/WindowLook.h"
#include "windows/enFuncName.h"

#include <algorithm>
#include <functional>
#include <ranges>
#include <utility>

DESCRIBE(UIRootCacheManager)

namespace {
PerRun<Func> question; // the message box that lies over all windows
PerRun<bool> isAsking; // whether the windows below the message box were darkened
PerRun<Ref<Object>> place;

// Whether the scene has a place for windows, the object "UIRootCache". It has none while the maps change. The object is
// remembered once it is found, as windows that wait for long ask for it in each frame.
bool HasPlace()
{
	if (!*place || !(*place)->IsActiveInHierarchy())
		place = FindObject("UIRootCache");
	return bool(*place);
}

// Whether this is an open window, and no tag beside the board.
bool CoversBoard(const Func &func)
{
	const WindowRow *row = FindWindow(func.mFunc);
	return !func.IsGone() && !(row && row->turn == WindowTurn::Beside);
}

// Finds the object of a window, even of one that was only hidden when it last closed.
Ref<Object> FindKept(const Object &root, std::string_view name)
{
	for (const Ref<Object> &child : root.Children())
		if (child->Name() == name && !child->IsMarked())
			return child;
	return nullptr;
}

// Returns the button that the back key presses in a window: the topmost one with the name "Back" or "Close", else the
// only button, else the one that the window names (HasWayOut).
Ref<Button> WayOut(const Object &window, const std::vector<Ref<Button>> &buttons)
{
	for (const Ref<Button> &button : std::views::reverse(buttons))
		if (const std::string &name = button->GetObject().Name(); name == "Back" || name == "Close")
			return button;
	if (buttons.size() == 1)
		return buttons[0];
	for (const auto &part : window.Components())
		if (const auto *question = dynamic_cast<const HasWayOut *>(part.get()))
			return question->WayOut();
	return nullptr;
}
}

Ref<Object> UIRootCacheManager::Open(std::string_view className)
{
	const WindowRow *row = FindWindow(className);
	if (!row) {
		LogError("no window is known for " + std::string(className));
		return nullptr;
	}
	if (const Ref<Object> open = Find(row->id)) {
		const Ref<FenroUI> screen = open->Get<FenroUI>();
		if (!screen || !screen->IsClosing())
			return open;
		const HeldTasks untilTheNewOneIsThere;
		screen->OnCloseAnimation();
	}
	Ref<Object> root = FindObject("UIRootCache");
	if (!root)
		return nullptr;
	Ref<Object> window = FindKept(*root, row->templateName);
	if (window)
		window->SetParent(root); // it lies over all others again, and the back key closes it first
	else
		window = AddChild(*root, AssetBundleMgr::GetAssetObject(BundleKind::Ui, row->templateName).Template());
	if (!window)
		return nullptr;
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_OPEN_WINDOW);
	DoPush({row->id, window}, row->hidesBelow);
	return window;
}

Ref<Object> UIRootCacheManager::Find(enFuncName fn) const
{
	for (const Func &func : mFuncList)
		if (func.mFunc == fn && !func.IsGone())
			return func.mObj;
	return nullptr;
}

bool UIRootCacheManager::isUIExist(enFuncName fn) const
{
	return bool(Find(fn));
}

bool UIRootCacheManager::GoBack()
{
	const Ref<Object> root = FindObject("UIRootCache");
	std::vector<Ref<Object>> windows = root ? root->Children() : std::vector<Ref<Object>>();
	// A message box lies over all windows, even those that have opened since.
	std::ranges::stable_partition(windows, [](const Ref<Object> &window) { return window != question->mObj; });
	for (const Ref<Object> &window : std::views::reverse(windows)) {
		const std::vector<Ref<Button>> buttons =
			window->IsActive() && !window->IsMarked() ? window->GetAllBelow<Button>() : std::vector<Ref<Button>>();
		if (buttons.empty())
			continue;
		if (const Ref<Button> button = WayOut(*window, buttons); button && button->IsEnabled())
			button->TouchClicked();
		return true;
	}
	bool hasClosed = GetInstance().Peek().has_value();
	if (!hasClosed)
		onBackWithoutWindow.Raise(hasClosed);
	return hasClosed;
}

bool UIRootCacheManager::IsWindowOpen() const
{
	return std::ranges::any_of(mFuncList, CoversBoard);
}

std::optional<Func> UIRootCacheManager::Peek() const
{
	const auto open = std::ranges::find_if_not(mFuncList.rbegin(), mFuncList.rend(), &Func::IsGone);
	return open == mFuncList.rend() ? std::nullopt : std::optional(*open);
}

int UIRootCacheManager::CalcDepth(const Object &window)
{
	const std::vector<Ref<Panel>> panels = window.GetAllBelow<Panel>();
	const auto first = std::ranges::min_element(panels, {}, [](const Ref<Panel> &panel) { return panel->depth; });
	return first == panels.end() ? 0 : (*first)->depth;
}

void UIRootCacheManager::Close(enFuncName fn)
{
	Ref<Object> object = GetInstance().Find(fn);
	if (Ref<FenroUI> screen = object ? object->Get<FenroUI>() : nullptr)
		screen->CloseUI();
}

void UIRootCacheManager::ForgetGone()
{
	std::erase_if(mFuncList, [](const Func &func) { return func.IsGone(); });
}

void UIRootCacheManager::DoPush(Func func, bool IsHideBottom, UIPriority priority)
{
	func.isHideBottom = IsHideBottom;
	func.mPriority = priority;
	GetInstance().Push(std::move(func));
}

void UIRootCacheManager::Push(Func func)
{
	ForgetGone();
	if (isUIExist(func.mFunc))
		return;
	windowLook::Remember(func);
	mQueue.HandleOpened(func.mFunc);
	const std::optional<Func> old = Peek();
	const auto above = std::ranges::upper_bound(mFuncList, func.mPriority, std::greater(), &Func::mPriority);
	const bool isTop = above == mFuncList.end();
	mFuncList.insert(above, std::move(func));
	if (isTop)
		TellChange(old, true);
	SetFuncActiveState();
}

void UIRootCacheManager::TellChange(std::optional<Func> old, bool isPush)
{
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_UI_STACK_CHANGE, EventArgs_UI_STACK_Change{std::move(old), Peek(), isPush});
}

void UIRootCacheManager::SetFuncActiveState()
{
	ForgetGone();
	ShowLook();
	// A copy, as activating a screen may open or close others.
	const std::vector<Func> list = mFuncList;
	for (std::size_t i = list.size(); i-- > 0;) {
		const bool isHidden = i + 1 < list.size() && list[i + 1].isHideBottom;
		if (list[i].mObj)
			list[i].mObj->SetActive(!isHidden);
	}
}

void UIRootCacheManager::DoPop()
{
	UIRootCacheManager &self = GetInstance();
	self.ForgetGone();
	if (const std::optional<Func> top = self.Peek()) {
		self.mFuncList.pop_back();
		self.TellChange(top, false);
	}
	self.SetFuncActiveState();
}

bool UIRootCacheManager::DoPop(enFuncName fn)
{
	UIRootCacheManager &self = GetInstance();
	self.ForgetGone();
	const std::optional<Func> top = self.Peek();
	if (!top || top->mFunc != fn) {
		LogError("栈顶不是指定元素，弹出失败"); // another window is on top
		self.SetFuncActiveState();
		return false;
	}
	DoPop();
	return true;
}

void UIRootCacheManager::PopDestroyUntil(enFuncName fn, bool isItselfToo)
{
	ForgetGone();
	const auto found = std::ranges::find(mFuncList, fn, &Func::mFunc);
	if (found == mFuncList.end()) {
		LogWarning("UI栈中不存在此UI"); // it is not open
		return;
	}
	const auto first = isItselfToo ? found : found + 1;
	for (auto func = first; func != mFuncList.end(); func++)
		Destroy(func->mObj);
	mFuncList.erase(first, mFuncList.end());
	TellChange({}, true);
	SetFuncActiveState();
}

void UIRootCacheManager::DoPopDestroy(enFuncName fn, bool isDestory, bool isRemoveImmediately)
{
	UIRootCacheManager &self = GetInstance();
	self.mQueue.HandleClosed(fn);
	std::vector<Func> leaving;
	std::erase_if(self.mFuncList, [&](const Func &func) {
		if (func.mFunc == fn)
			leaving.push_back(func);
		return func.mFunc == fn;
	});
	for (const Func &func : leaving) {
		if (!func.mObj)
			continue;
		if (!isDestory) {
			windowLook::Restore(func);
			func.mObj->SetActive(false);
			continue;
		}
		if (isRemoveImmediately)
			func.mObj->SetParent(nullptr);
		Destroy(func.mObj);
	}
	self.SetFuncActiveState();
	self.mQueue.Remove(fn);
	self.OpenNext();
	self.PayDebts();
}

void UIRootCacheManager::Initlize()
{
	mQueue.Clear();
	mDebts.clear();
	Clear();
}

void UIRootCacheManager::Clear()
{
	for (const Func &func : std::exchange(mFuncList, {}))
		DestroyNow(func.mObj);
}

void UIRootCacheManager::ClearBoard()
{
	for (const Func &func : std::vector(GetInstance().mFuncList))
		if (CoversBoard(func))
			DestroyNow(func.mObj);
	GetInstance().SetFuncActiveState();
}

void UIRootCacheManager::OpenTask(enFuncName fn, std::function<void()> open)
{
	UIRootCacheManager &self = GetInstance();
	self.mQueue.Add(fn, std::move(open));
	self.OpenNext();
}

// Opens the next window of the queue, unless another one is still open or the scene has no place for windows.
void UIRootCacheManager::OpenNext()
{
	if (!mQueue.IsEmpty() && !IsWindowOpen() && HasPlace())
		mQueue.OpenNext();
}

// Notices whether the player has something to read or to watch, or plays.
void UIRootCacheManager::NoticePlayer()
{
	if (IsWindowOpen() || isAsking || HeldTasks::Any(HeldTasks::All))
		Pause::End();
	else if (Input::IsTouching() || Input::WheelAxis() != 0)
		mQueue.HandlePlay();
}

// Notices screens that have closed without DoPopDestroy: by a jump, with their scene, or as an older window.
void UIRootCacheManager::OnLate()
{
	if (std::ranges::any_of(mFuncList, &Func::IsGone))
		SetFuncActiveState();
	if (isAsking == question->IsGone())
		ShowLook();
	NoticePlayer();
	OpenNext();
	PayDebts();
}

void UIRootCacheManager::ShowLook()
{
	isAsking = !question->IsGone();
	std::vector<Func> all = mFuncList;
	if (isAsking)
		all.push_back(*question);
	windowLook::Show(all);
}

void UIRootCacheManager::LieOverAll(const Ref<Object> &box)
{
	if (question->mObj == box)
		return;
	question = Func{WindowRow::OffTheStack, box};
	windowLook::Remember(*question);
	GetInstance().ShowLook();
}

void UIRootCacheManager::PayAtEnd(Object &screen, std::function<void()> pay)
{
	GetInstance().mDebts.push_back({screen, std::move(pay)});
}

// Calls the functions that were given to AtEnd by screens that have ended. They may open and close other screens.
void UIRootCacheManager::PayDebts()
{
	auto isOpen = [this](const Debt &debt) {
		return std::ranges::any_of(
			mFuncList, [&](const Func &func) { return !func.IsGone() && func.mObj == debt.screen; });
	};
	std::vector<Debt> due;
	std::erase_if(mDebts, [&](const Debt &debt) {
		if (!isOpen(debt))
			due.push_back(debt);
		return !isOpen(debt);
	});
	for (const Debt &debt : due)
		Guard(this, "the end of a window", debt.pay);
}

void UIRootCacheManager::OpenBlockUI(int iFuncID, int iNoticeID, int iBlockID)
{
	switch (iFuncID) {
	case enFuncName_FenroLandcape:
		return OpenWindow(enFuncName_FenroLandcape, {iBlockID});
	case enFuncName_FenroHabitatTip:
	case enFuncName_FenroActivityHelp2:
	case enFuncName_FenroUniversalCrystalHelp:
		return OpenWindow(enFuncName(iFuncID), {iNoticeID});
	}
}
