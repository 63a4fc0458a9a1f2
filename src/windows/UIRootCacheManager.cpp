#include "windows/UIRootCacheManager.h"

#include "core/AssetBundleMgr.h"
#include "core/GlobalEventManager.h"
#include "core/QVAudioSgl.h"
#include "engine/Log.h"
#include "engine/PerRun.h"
#include "engine/Routine.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Widget.h"
#include "windows/BackKey.h"
#include "windows/FenroUI.h"
#include "windows/HeldTasks.h"
#include "windows/UIWindowSgl.h"
#include "windows/enFuncName.h"

#include <algorithm>
#include <functional>
#include <ranges>
#include <utility>

DESCRIBE(UIRootCacheManager)

namespace {
constexpr float FaintBackdrop = 0.1f;
constexpr double QuietSeconds = 20; // of play between two windows that can wait
// Beside the board.
bool IsNote(enFuncName fn)
{
	return fn == enFuncName_FenroTask || fn == enFuncName_FenroTaskFinish;
}
// Nobody has asked for these, and nothing hangs on them.
constexpr enFuncName Offers[] = {enFuncName_Tuvo_NoticeBox, enFuncName_FenroActivity, enFuncName_FenroBuyMouthCard,
	enFuncName_FenroLandscapeDecorationTip, enFuncName_FenroLoginReward, enFuncName_FenroLoginWorkerActivity};
// For money.
constexpr enFuncName Sales[] = {enFuncName_FenroBuyAnimalGift, enFuncName_FenroBuyLand,
	enFuncName_FenroBuyMagicStickGift, enFuncName_FenroBuyNewPlayerGift};
PerRun<int> holders, windowHolders, offerHolders;
PerRun<Ref<Object>> question;
PerRun<bool> isAsking; // the windows know that it is there

// One that outlives its game holds nothing in the next.
void LetGo(PerRun<int> &held)
{
	held = std::max(0, held - 1);
}

Routine HoldWindows(UIRootCacheManager &)
{
	const HeldWindows untilThen;
	co_await Seconds(1.5f);
}

// A window that is there, also one that was only hidden when it last closed.
Ref<Object> FindKept(const Object &root, std::string_view name)
{
	for (const Ref<Object> &child : root.Children())
		if (child->Name() == name && !child->IsMarked())
			return child;
	return nullptr;
}

// What the player sees. The opener of an older window is an object of its own.
Ref<Object> WindowOf(const Func &func)
{
	if (!func.mObj || !func.mObj->Get<WindowOpener>())
		return func.mObj;
	const Ref<Object> root = FindObject("UIRootCache");
	const WindowRow *row = FindWindow(func.mFunc);
	return root && row ? FindKept(*root, row->templateName.substr(row->templateName.rfind('/') + 1)) : nullptr;
}

Ref<Widget> BackdropOf(const Func &func)
{
	const Ref<Object> window = WindowOf(func);
	const Ref<Object> mask = window ? window->Find("SpriteMask") : nullptr;
	return mask ? mask->Get<Widget>() : nullptr;
}

// The ribbon and the cross stand out over the rim of a window; from below another window they would only peep out.
void ShowTrim(const Object &window, bool isShown)
{
	for (const char *name : {"Root/Frame/Title", "Root/Frame/Close"}) {
		const Ref<Object> part = window.Find(name);
		if (const Ref<Widget> widget = part ? part->Get<Widget>() : nullptr)
			widget->SetAlpha(isShown);
	}
}

bool IsQuestionOpen()
{
	return *question && !(*question)->IsMarked();
}

void ShowTrims(const std::vector<Func> &open)
{
	isAsking = IsQuestionOpen();
	bool isCovered = isAsking;
	for (const Func &func : std::views::reverse(open))
		if (const Ref<Object> window = WindowOf(func)) {
			ShowTrim(*window, !isCovered);
			isCovered = isCovered || window->Find("Root/Frame");
		}
}

// The closing button of a window, or of what lies over it, or the only one that it has.
Ref<Button> WayOut(const std::vector<Ref<Button>> &buttons)
{
	for (const Ref<Button> &button : std::views::reverse(buttons))
		if (button->GetObject().Name() == "Close")
			return button;
	return buttons.size() == 1 ? buttons[0] : nullptr;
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
	if (!window) {
		window = AddChild(*root, AssetBundleMgr::GetAssetObject(BundleKind::Ui, row->templateName).Template());
		if (!window)
			return nullptr;
	}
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
	const std::vector<Ref<Object>> windows = root ? root->Children() : std::vector<Ref<Object>>();
	for (const Ref<Object> &window : std::views::reverse(windows)) {
		const std::vector<Ref<Button>> buttons =
			window->IsActive() && !window->IsMarked() ? window->GetAllBelow<Button>() : std::vector<Ref<Button>>();
		if (buttons.empty())
			continue;
		if (const Ref<Button> button = WayOut(buttons); button && button->IsEnabled())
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
	return std::ranges::any_of(mFuncList, [](const Func &func) { return !func.IsGone() && !IsNote(func.mFunc); });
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
	// Only the first window darkens what lies behind it; so does one over the market, which fills the screen, and one
	// that hides the first.
	const bool isFirst = mFuncList.empty() ||
						 (mFuncList.size() == 1 && (func.isHideBottom || mFuncList[0].mFunc == enFuncName_FenroMarket));
	if (Ref<Widget> backdrop = BackdropOf(func)) {
		func.mBackdrop = backdrop->Alpha();
		if (!isFirst)
			backdrop->SetAlpha(FaintBackdrop);
	}
	if (!IsNote(func.mFunc))
		mOffersFrom.reset();
	if (std::ranges::count(Sales, func.mFunc))
		mHasShopped = false;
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
	ShowTrims(mFuncList);
	// Switching one on may open or close others, so a copy is walked.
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
		LogError("栈顶不是指定元素，弹出失败");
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
		LogWarning("UI栈中不存在此UI");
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
	self.mHasShopped |= fn == enFuncName_FenroMarket;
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
			if (Ref<Widget> backdrop = BackdropOf(func))
				backdrop->SetAlpha(func.mBackdrop);
			func.mObj->SetActive(false);
			continue;
		}
		if (isRemoveImmediately)
			func.mObj->SetParent(nullptr);
		Destroy(func.mObj);
	}
	self.SetFuncActiveState();
	// Who came over another window and outlives it now darkens what lies behind.
	if (const Ref<Widget> backdrop = self.mFuncList.empty() ? nullptr : BackdropOf(self.mFuncList[0]))
		backdrop->SetAlpha(self.mFuncList[0].mBackdrop);
	DoRemoveTask(fn);
	self.ExecuteNextTask();
	self.PayDebts();
}

void UIRootCacheManager::Initlize()
{
	mTask.clear();
	mDebts.clear();
	Clear();
}

void UIRootCacheManager::Clear()
{
	for (const Func &func : std::exchange(mFuncList, {}))
		DestroyNow(func.mObj);
}

void UIRootCacheManager::OpenTask(enFuncName fn, std::function<void()> open)
{
	UIRootCacheManager &self = GetInstance();
	self.mTask.push_back({fn, std::move(open)});
	if (std::ranges::all_of(self.mFuncList, &Func::IsGone))
		self.ExecuteNextTask();
}

// The task stays in the queue while its screen is open, so that the others wait for it.
void UIRootCacheManager::ExecuteNextTask()
{
	if (mIsOpeningTask || holders > 0)
		return;
	const bool isBoardBusy = windowHolders > 0;
	mIsOpeningTask = true;
	while (!mTask.empty()) {
		const auto next = std::ranges::find_if(mTask, [this](const UITask &task) { return MayCome(task); });
		if (next == mTask.end() || (isBoardBusy && !next->isOpened && !IsNote(next->mFuncName)))
			break;
		std::rotate(mTask.begin(), next, next + 1);
		const UITask task = mTask.front();
		if (isUIExist(task.mFuncName))
			break;
		if (task.isOpened) { // and has closed without a word
			mTask.erase(mTask.begin());
			continue;
		}
		try {
			task.open();
		} catch (...) {
			mIsOpeningTask = false;
			DoRemoveTask(task.mFuncName);
			throw;
		}
		if (isUIExist(task.mFuncName)) {
			if (!mTask.empty())
				mTask.front().isOpened = true;
			break;
		}
		DoRemoveTask(task.mFuncName);
	}
	mIsOpeningTask = false;
}

bool UIRootCacheManager::MayCome(const UITask &task) const
{
	if (task.isOpened)
		return true;
	if (std::ranges::count(Sales, task.mFuncName))
		return mHasShopped && offerHolders == 0;
	return !std::ranges::count(Offers, task.mFuncName) ||
		   (offerHolders == 0 && mOffersFrom && Time::Real() >= *mOffersFrom);
}

void UIRootCacheManager::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_MAP_EDIT_BLOCK_MOVED, Bind<&UIRootCacheManager::HandleBlockMoved>(this));
}

void UIRootCacheManager::HandleBlockMoved()
{
	mHasShopped = false;
	if (!mOffersFrom)
		mOffersFrom = Time::Real() + QuietSeconds;
}

// A jump, an older window and the end of a scene close without DoPopDestroy.
void UIRootCacheManager::OnLate()
{
	if (std::ranges::any_of(mFuncList, &Func::IsGone))
		SetFuncActiveState();
	if (isAsking != IsQuestionOpen())
		ShowTrims(mFuncList);
	if (!mTask.empty() && mFuncList.empty())
		ExecuteNextTask();
	PayDebts();
}

void UIRootCacheManager::LieOverAll(const Ref<Object> &box)
{
	question = box;
}

void UIRootCacheManager::PayAtEnd(Object &screen, std::function<void()> pay)
{
	GetInstance().mDebts.push_back({screen, std::move(pay)});
}

// Paying may open and close others.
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
		debt.pay();
}

HeldTasks::HeldTasks()
{
	holders = holders + 1;
}

HeldTasks::~HeldTasks()
{
	LetGo(holders);
}

HeldWindows::HeldWindows()
{
	windowHolders = windowHolders + 1;
}

HeldWindows::~HeldWindows()
{
	LetGo(windowHolders);
}

void HeldWindows::WhileItIsSeen()
{
	HoldWindows(UIRootCacheManager::GetInstance());
}

HeldOffers::HeldOffers()
{
	offerHolders = offerHolders + 1;
}

HeldOffers::~HeldOffers()
{
	LetGo(offerHolders);
}

bool HeldOffers::Any()
{
	return offerHolders > 0;
}

void UIRootCacheManager::DoRemoveTask(enFuncName fn)
{
	std::vector<UITask> &tasks = GetInstance().mTask;
	auto task = std::ranges::find(tasks, fn, &UITask::mFuncName);
	if (task != tasks.end())
		tasks.erase(task);
}

bool UIRootCacheManager::isExistTask() const
{
	return std::ranges::any_of(mTask, [this](const UITask &task) { return MayCome(task); });
}

bool UIRootCacheManager::IsBusy() const
{
	return IsWindowOpen() ||
		   std::ranges::any_of(mTask, [this](const UITask &task) { return !task.isTold && MayCome(task); });
}

void UIRootCacheManager::HasTold(enFuncName fn)
{
	std::vector<UITask> &tasks = GetInstance().mTask;
	if (const auto task = std::ranges::find(tasks, fn, &UITask::mFuncName); task != tasks.end())
		task->isTold = true;
}

bool UIRootCacheManager::isExistTask(enFuncName fn) const
{
	return std::ranges::find(mTask, fn, &UITask::mFuncName) != mTask.end();
}

bool UIRootCacheManager::isExistTaskNoIncluding(enFuncName fn) const
{
	return std::ranges::any_of(
		mTask, [fn](const UITask &task) { return task.mFuncName != fn && !std::ranges::count(Sales, task.mFuncName); });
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
