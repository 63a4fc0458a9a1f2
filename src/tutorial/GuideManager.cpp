#include "tutorial/GuideManager.h"

#include "board/BlockPanel.h"
#include "board/BlockProgress.h"
#include "board/BoardHints.h"
#include "board/BoardMoment.h"
#include "board/BoardView.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "core/AnalyticsManager.h"
#include "core/GlobalEventManager.h"
#include "elements/CustomerOrders.h"
#include "engine/Device.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "engine/input/Touches.h"
#include "garden/BoardCounters.h"
#include "garden/OpenMap.h"
#include "garden/rules/Search.h"
#include "model/DailyTaskState.h"
#include "model/OpenFunctions.h"
#include "model/OwnPlayer.h"
#include "net/Request.h"
#include "records/gs_progress.h"
#include "tilemap/CameraHandler.h"
#include "tutorial/GuideActions.h"
#include "tutorial/GuidePanelScript.h"
#include "tutorial/IdleHelp.h"
#include "tutorial/ShownMove.h"
#include "tutorial/WorkerFigures.h"
#include "windows/HomeScreen.h"
#include "windows/Pause.h"
#include "windows/UINetTipsSgl.h"

#include <algorithm>
#include <iterator>

DESCRIBE(GuideManager)

namespace {
// All in seconds. After a combine, the next hint is looked for once the result lies in its place.
constexpr float CombineTime = 0.6f;
constexpr float NextGuideTime = 0.5f;
constexpr float AimingTime = 0.1f; // a player who is about to press something has done it by then
// After this time a step no longer keeps the player from doing something else.
constexpr float Patience = 8;
// In the first tutorials, which follow each other closely, the view moves after this pause of the player.
constexpr float FirstPause = 5;
// If no other tutorial has begun by then, the whole home screen shows again.
constexpr float HomeScreenTime = 3;

constexpr int FirstTaskLandPrice = 5; // magic sticks
constexpr int ShopOfOrders = 216;     // an element

constexpr const char *names[] = {"GuideComposeShop", "GuideComposeShell", "GuideMagicStickClick", "GuideOpenCloud",
	"GuideCleanUpPools", "GuideMakeOrder", "GuideOpenCloudLevel3", "GuideSuperFenro", "GuideOpenChest",
	"GuideComposeMagicCrystal", "GuideCleanUpPools2", "GuideOpenCloudLevel4", "GuideTreatment", "GuideCompoundBait",
	"GuideCompoundWaterdroplets"};

const Board *OwnBoard()
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	return manager && !manager->IsGuest() ? manager->GetBoard() : nullptr;
}

bool IsAnyThere(std::initializer_list<int> elements)
{
	return std::ranges::any_of(elements, [](int element) { return FindOpenOrIsotope(*OwnBoard(), element) != 0; });
}

using homeScreen::HasTask;

bool HasNewTask(int task)
{
	return HasTask(task) && homeScreen::TaskProgress(task) == 0;
}

bool IsClosed(int area)
{
	return OwnBoard()->GetLand().LockedAreas().contains(area);
}

// Returns the tutorial for which it is time. The first rule that applies decides, even if its tutorial is over already.
int GuideByRules()
{
	const int level = PlayInfoData::iCurrentLevel();
	if (!OpenMap::IsMainGame())
		return !OpenFunctions::isFunctionOpen(GuideFunctionOpen_CompoundBait) && IsAnyThere({7933, 7934, 7935})
				   ? enGuide_GuideCompoundBait
				   : enGuide_GuideMax;
	if (!IsAnyThere({ShopOfOrders}))
		return enGuide_GuideComposeShop;
	if (HasTask(101))
		return enGuide_GuideComposeShell;
	if (HasNewTask(102)) {
		if (IsAnyThere({711}))
			return enGuide_GuideMagicStickClick;
		const bool isRich = BoardCounters::GetInstance().Get(eP_MagicStick) >= FirstTaskLandPrice;
		return isRich ? enGuide_GuideOpenCloud : enGuide_GuideMax;
	}
	if (HasTask(103) && IsAnyThere({1901, 1902, 1903, 1904, 1905, 1906, 1907, 1908, 1909}))
		return enGuide_GuideCleanUpPools;
	if (HasTask(105))
		return enGuide_GuideMakeOrder;
	if (HasTask(104))
		return enGuide_GuideCompoundWaterdroplets;
	if (IsClosed(102) && level == 3)
		return enGuide_GuideOpenCloudLevel3;
	if (HasNewTask(112))
		return enGuide_GuideSuperFenro;
	const bool isChestDue = HasTask(110);
	if (OpenFunctions::isFunctionOpen(GuideFunctionOpen_Market)
			? isChestDue && IsAnyThere({1800})
			: level >= 6 || (isChestDue && homeScreen::IsFreeChestThere()))
		return enGuide_GuideOpenChest;
	// No task asks for a crystal, so its tutorial waits until the player sees one.
	if (level == 5 && !OpenFunctions::isFunctionOpen(GuideFunctionOpen_MagicCrystal) && IsAnyThere({733, 735}) &&
		(GuideManager::GetInstance().mCurrentGuide == enGuide_GuideComposeMagicCrystal ||
			guideActions::StaysInView(enGuide_GuideComposeMagicCrystal)))
		return enGuide_GuideComposeMagicCrystal;
	if (level == 3 && IsAnyThere({1910, 1913, 1916, 1919, 1922}))
		return enGuide_GuideCleanUpPools2;
	if (level == 4 && HasTask(157) && IsClosed(103))
		return enGuide_GuideOpenCloudLevel4;
	if (HasTask(173))
		return enGuide_GuideTreatment;
	return enGuide_GuideMax;
}

bool IsOneOfTheFirst(int guide)
{
	return guide <= enGuide_GuideMakeOrder;
}

// Returns how long the player must have paused before a tutorial shows him something. If the view must move for it, he
// may still be thinking about what he sees. The island's tutorial is what he sees first there.
float PauseBefore(int guide, bool viewStays)
{
	if (guide == enGuide_GuideCompoundBait)
		return 0;
	if (viewStays)
		return Pause::Short;
	return IsOneOfTheFirst(guide) ? FirstPause : Pause::Long;
}

// Whether a window is open or people talk.
bool IsAnythingToRead()
{
	return UIRootCacheManager::GetInstance().IsBusy() || GuidePanelSgl::IsTalking();
}
}

void GuideManager::OnCreated()
{
	PBNetworkWrapper::mRecvEvent.Add(Bind<&GuideManager::OnRecvPackage>(this));
	onBoardMoment.Add(Bind<&GuideManager::HandleMoment>(this));
	GetObject().Add<WorkerFigures>();
	GetObject().Add<IdleHelp>();
	auto &events = GlobalEventManager::GetInstance();
	events.SubscribeEvent(EVENT_MAP_CLICK_BLOCK, Bind<&GuideManager::HandleClickBlockEvent>(this));
	events.SubscribeEvent(EVENT_MAP_FOUND_NEW_BLOCK, Bind<&GuideManager::HandleNewElementEvent>(this));
	events.SubscribeEvent(EVENT_UI_PROPERTY_REFRESH, Bind<&GuideManager::HandleUIPropertyEvent>(this));
	events.SubscribeEvent(
		EVENT_FENRO_ACHIEVEMENT_GET_REWARD_FINISH, Bind<&GuideManager::HandleAchievementFinishEvent>(this));
	events.SubscribeEvent(EVENT_FENRO_ACHIEVEMENT_CREATE, Bind<&GuideManager::HandleAchievementCreateEvent>(this));
}

void GuideManager::OnDestroyed()
{
	PBNetworkWrapper::mRecvEvent.Remove(Bind<&GuideManager::OnRecvPackage>(this));
	onBoardMoment.Remove(Bind<&GuideManager::HandleMoment>(this));
}

void GuideManager::Clear()
{
	if (mCurrentGuide != enGuide_GuideMax)
		Stop();
	mFinishGuideList.clear();
	mGuideStep = -1;
}

int GuideManager::DueGuide() const
{
	const int guide = OwnBoard() ? GuideByRules() : enGuide_GuideMax;
	return std::ranges::count(mFinishGuideList, guide) > 0 ? enGuide_GuideMax : guide;
}

void GuideManager::CheckGuide()
{
	EndWithItsScene();
	CancelCalls<&GuideManager::CheckGuide>();
	if (homeScreen::IsOpening())
		return;
	if (IsAnythingToRead() || !OwnBoard() || !BoardCounters::GetInstance().IsComplete())
		return CallLater<&GuideManager::CheckGuide>(NextGuideTime);
	const int due = DueGuide();
	if (due != mCurrentGuide && mCurrentGuide != enGuide_GuideMax)
		Stop();
	if (due == enGuide_GuideMax) // one may be due as soon as the player sees something
		return CallLater<&GuideManager::CheckGuide>(NextGuideTime);
	if (due == mCurrentGuide)
		return;
	const bool viewStays = guideActions::StaysInView(due);
	const bool isPartOfArrival = mGuideStep < 0 && (viewStays || IsOneOfTheFirst(due));
	if (!IsBusy() && (isPartOfArrival || Pause::Length() >= PauseBefore(due, viewStays)))
		return Begin(due);
	if (IsOneOfTheFirst(due))
		guideActions::ShowDoors(due); // whoever plays on without a pause has his counters, too
	CallLater<&GuideManager::CheckGuide>(AimingTime);
}

void GuideManager::Begin(int guide)
{
	CancelCalls<&GuideManager::ShowHomeScreen>();
	mCurrentSelectBlock = nullptr;
	mCurrentGuide = guide;
	mScene = TileMapEditorManager::instance;
	CustomerOrders::areIntroduced = guide == enGuide_GuideMakeOrder;
	mGuideStep = 0;
	DoStep();
	// The first customers come with their tutorial.
	if (guide == enGuide_GuideMakeOrder)
		GlobalEventManager::GetInstance().SetEvent(EVENT_SHOP_REFRESH);
}

void GuideManager::Stop()
{
	CancelAllCalls();
	mShownPiece = 0;
	mCurrentGuide = enGuide_GuideMax;
	CustomerOrders::areIntroduced = false;
	mGuideStep = 0;
	guideActions::GiveBack();
	CallLater<&GuideManager::ShowHomeScreen>(HomeScreenTime);
}

bool GuideManager::ReMoveGuideClient(int type, bool isCheck)
{
	mFinishGuideList.push_back(type);
	Stop();
	if (isCheck)
		CheckGuide();
	else
		CallLater<&GuideManager::CheckGuide>(NextGuideTime);
	return true;
}

// Ends the tutorial if its scene has ended. It restarts when the player is back.
void GuideManager::EndWithItsScene()
{
	if (mCurrentGuide == enGuide_GuideMax || mScene)
		return;
	Stop();
	mGuideStep = -1;
}

// Shows all parts of the home screen. Waits while windows are open, or while another of the first tutorials is due:
// those show the parts that they need.
void GuideManager::ShowHomeScreen()
{
	if (IsAnythingToRead() || homeScreen::IsOpening() || DueGuide() <= enGuide_GuideMakeOrder)
		CallLater<&GuideManager::ShowHomeScreen>(HomeScreenTime);
	else
		homeScreen::ShowAllDoors();
}

bool GuideManager::HidesMapScreen() const
{
	return mCurrentGuide == enGuide_GuideCompoundBait && !homeScreen::IsMapScreenShown();
}

bool GuideManager::LeadsToFreeChest() const
{
	return mCurrentGuide == enGuide_GuideOpenChest && !OpenFunctions::isFunctionOpen(GuideFunctionOpen_Market);
}

bool GuideManager::KeepsViewNear() const
{
	const auto isNear = [](int guide) { return guide < enGuide_GuideMakeOrder; }; // that one is about the whole garden
	return isNear(mCurrentGuide) || isNear(DueGuide()) || !Pause::IsOn();
}

void GuideManager::DoStep()
{
	CancelCalls<&GuideManager::DoStep>();
	const int guide = mCurrentGuide;
	if (guide == enGuide_GuideMax)
		return;
	// People talk when the player pauses, so that no tap that was meant for the board ends what they say. If a window
	// has opened while the view moved, he reads that first.
	const GuideStep *actions = FindGuideStep(guide, mGuideStep + 1);
	const bool isTalk = actions && std::ranges::count(*actions, GuideAction::Talk, &GuideAction::kind) > 0;
	const bool isReady = OwnBoard() && BoardCounters::GetInstance().IsComplete(); // not while the game signs in again
	if (!isReady || (isTalk && (IsAnythingToRead() || !Pause::IsOn()))) {
		guideActions::FreeHands(); // whoever found that nothing answers him would go on trying, and never pause
		if (isReady && DueGuide() != guide)
			return CheckGuide(); // he has done meanwhile what they would talk about
		return CallLater<&GuideManager::DoStep>(NextGuideTime);
	}
	const int step = ++mGuideStep;
	mShownPiece = 0;
	CancelCalls<&GuideManager::GoOnWhenFree>();
	CancelCalls<&GuideManager::LookAgain>();
	if (guide != enGuide_GuideComposeMagicCrystal) // no task asks for that one
		CallLater<&GuideManager::LookAgain>(Pause::Long);
	AnalyticsManager::GetInstance().Event("guidectrl_step", {{"Type", names[guide]}, {"step", ToText(step)}});
	CancelCalls<&GuideManager::FreeHands>();
	CallLater<&GuideManager::FreeHands>(Patience);
	if (actions)
		for (const GuideAction &action : *actions)
			if (!guideActions::Do(action, step))
				break;
	mScreen = ThisDevice().ScreenSize();
	mMap = OpenMap::Get();
}

void GuideManager::StepLater(int step, float seconds)
{
	if (step > 0)
		mGuideStep = step - 1;
	CancelCalls<&GuideManager::DoStep>();
	CallLater<&GuideManager::DoStep>(seconds);
}

bool GuideManager::GuideJumpStep(int guide, int iStep, bool nextFrameExecute)
{
	GuideManager &self = GetInstance();
	if (guide != self.mCurrentGuide)
		return false;
	self.StepLater(iStep, 0);
	if (!nextFrameExecute)
		self.DoStep();
	return true;
}

// The end of the bees' welcome after the first clouds is reported as step 4, while step 3 still runs.
bool GuideManager::GuideStepFinish(int guide, int iStep)
{
	GuideManager &self = GetInstance();
	const bool isWelcomed = guide == enGuide_GuideOpenCloud && iStep == 4 && self.mGuideStep == 3;
	if (guide == self.mCurrentGuide && (self.mGuideStep == iStep || isWelcomed))
		self.DoStep();
	return false;
}

// A tutorial that waits for magic sticks does not lead the player.
bool GuideManager::IsLeading() const
{
	return mCurrentGuide != enGuide_GuideMax && mGuideStep != StepWithoutSticks(mCurrentGuide);
}

bool GuideManager::ShowsMoreThanArrows() const
{
	return IsLeading() && UsesOverlay(mCurrentGuide, mGuideStep) && !IsCallPending<&GuideManager::GoOnWhenFree>();
}

void GuideManager::OnFrame()
{
	EndWithItsScene();
	if (mGuideStep < 0 && UIRootCacheManager::GetInstance().IsPlaying() && !homeScreen::IsOpening())
		mGuideStep = 0; // what begins now is no longer part of his arrival
	if (!IsLeading())
		mHeldOffers.reset();
	else if (!mHeldOffers)
		mHeldOffers.emplace(HeldTasks::Offers);
	// People who talk go on when the screen or the board changes, so the step need not restart for that.
	if (GuidePanelSgl::IsTalking()) {
		mScreen = ThisDevice().ScreenSize();
		mMap = OpenMap::Get();
	}
	if (!IsLeading() || IsCallPending<&GuideManager::DoStep>())
		return;
	// After a lost connection the board is rebuilt without arrows and panels: the step is repeated.
	if (mMap.lock() != OpenMap::Get())
		StepLater(mGuideStep, NextGuideTime);
	// It is also repeated when a window has closed the overlay, once nothing is left to read, and on a screen of
	// another shape, where what the finger points at is elsewhere.
	else if (ShowsMoreThanArrows() &&
			 (GuidePanelSgl::GetOpen() ? mScreen != ThisDevice().ScreenSize() : !IsAnythingToRead()))
		StepLater(mGuideStep, 0);
	// The player has tapped away what the hand carries, such as coins: it shows something else.
	else if (mShownPiece && OwnBoard() && !OwnBoard()->Find(mShownPiece))
		CheckCombineBlockGuide();
}

// Whether the player aims at something, looks at what he has asked to see, or is being shown new land, or the view
// moves.
bool GuideManager::IsBusy() const
{
	const Ref<CameraHandler> view = boardView::View();
	return (view && view->HasSlippedAway()) || !Input::IsHandAtRest() || ShownMove::IsShown() || ShowsPanel() ||
		   HeldTasks::Any(HeldTasks::All);
}

bool GuideManager::WaitWhileBusy(bool viewStays)
{
	const float missing = PauseBefore(mCurrentGuide, viewStays) - Pause::Length();
	if (!IsBusy() && missing <= 0)
		return false;
	CallLater<&GuideManager::GoOnWhenFree>(std::max(missing, AimingTime));
	return true;
}

// Repeats the step once the player has paused. It waits on by itself if it would move the view.
void GuideManager::GoOnWhenFree()
{
	if (!WaitWhileBusy(true))
		GuideJumpStep(mCurrentGuide, mGuideStep);
}

// Takes a player who has moved the view elsewhere and rests there back to what the tutorial points at. Once in a step
// is enough: then he knows where it is.
void GuideManager::LookAgain()
{
	if (!IsLeading() || IsBusy() || Pause::Length() < Pause::Long || !guideActions::LookAgain())
		CallLater<&GuideManager::LookAgain>(NextGuideTime);
}

void GuideManager::FreeHands()
{
	if (GuidePanelSgl::IsTalking())
		return CallLater<&GuideManager::FreeHands>(Patience); // what the step shows only comes after the talk
	if (mCurrentGuide == enGuide_GuideMax)
		return;
	guideActions::FreeHands();
	homeScreen::ShowMapScreen(true); // so that he can also leave
}

bool GuideManager::StepAside()
{
	if (!ShowsMoreThanArrows()) {
		FreeHands(); // he may be shown a drag
		return true;
	}
	if (GuidePanelSgl::IsTalking())
		return false;
	CancelCalls<&GuideManager::DoStep>();
	mShownPiece = 0;
	guideActions::FreeHands();
	GuidePanelSgl::Hidden();
	CallLater<&GuideManager::GoOnWhenFree>(AimingTime);
	return true;
}

void GuideManager::HideOverlay() const
{
	if (ShowsMoreThanArrows())
		GuidePanelSgl::Hidden();
}

void GuideManager::HandleMoment(BoardMoment moment)
{
	switch (moment) {
	case BoardMoment::Dropped:
		if (mCurrentGuide == enGuide_GuideOpenChest && mGuideStep == 2 && !GuidePanelSgl::IsTalking())
			GuidePanelSgl::ClearCurrentGuideObj(); // the chest may lie elsewhere now, and only its arrow goes along
		return CheckCombineBlockGuide();
	case BoardMoment::Worked:
		GuideJumpStep(enGuide_GuideCleanUpPools, 2);
		GuideJumpStep(enGuide_GuideCleanUpPools2, 4);
		GuideStepFinish(enGuide_GuideMakeOrder, 6); // the shop is another element now, and the arrow has gone
		break;
	case BoardMoment::PanelClosed: // the tutorials about work point at something else again
		GuideJumpStep(enGuide_GuideCleanUpPools, 2, true);
		GuideJumpStep(enGuide_GuideCleanUpPools2, 4, true);
		GuideJumpStep(enGuide_GuideMakeOrder, mGuideStep == 10 ? 10 : 2, true); // 10: berries are left to be picked
		break;
	case BoardMoment::LandOpened:
		GuideStepFinish(enGuide_GuideOpenCloud, 2);
		GuideJumpStep(enGuide_GuideOpenCloudLevel3, 5);
		GuideJumpStep(enGuide_GuideOpenCloudLevel4, 4);
		break;
	case BoardMoment::Refused: // he need not follow: the next one counts
		return FreeHands();
	}
}

void GuideManager::CheckCombineBlockGuide()
{
	const PieceId shown = std::exchange(mShownPiece, 0);
	if (shown == 0)
		return;
	const bool hasCombined = !OwnBoard()->Find(shown);
	if (hasCombined)
		guideActions::FreeHands();
	else
		FreeHands(); // whoever goes on putting things down elsewhere would never come to the end of Patience
	GuidePanelSgl::ClearCurrentGuideObj();
	StepLater(hasCombined ? CombineStepOf(mCurrentGuide) : mGuideStep, CombineTime);
}

void GuideManager::HandleClickBlockEvent(const Ref<Object> &block)
{
	if (!block)
		return;
	mCurrentSelectBlock = block;
	// Whoever goes to the shop to serve a customer need not pause before one comes.
	if (mCurrentGuide == enGuide_GuideMax && TileMapEdit::GetBlockId(*block) == ShopOfOrders &&
		DueGuide() == enGuide_GuideMakeOrder)
		return Begin(enGuide_GuideMakeOrder);
	const GuideTap *tap = FindGuideTap(mCurrentGuide, mGuideStep, TileMapEdit::GetBlockId(*block));
	if (!tap)
		return;
	if (tap->seconds > 0)
		StepLater(tap->next, tap->seconds);
	else
		GuideJumpStep(mCurrentGuide, tap->next, true);
}

bool GuideManager::ShowsPanel() const
{
	const Ref<BlockProgress> progress =
		mCurrentSelectBlock ? mCurrentSelectBlock->GetBelow<BlockProgress>() : Ref<BlockProgress>();
	return progress && progress->Panel().IsShown();
}

void GuideManager::HandleRoleDialogFinish(int guide)
{
	if (guide != mCurrentGuide)
		return;
	DoStep();
	if (!IsOneOfTheFirst(guide))
		guideActions::FreeHands(); // he has heard what it is about
}

// Only pools can be left over when their task is done. The arrows over them come back after a rest, if the tutorial is
// still due then.
void GuideManager::EndArrowsOfTask()
{
	if (mCurrentGuide != enGuide_GuideCleanUpPools && mCurrentGuide != enGuide_GuideCleanUpPools2)
		return;
	BoardHints::GetInstance().DestroyArrowHints();
	CallLater<&GuideManager::GoOnWhenFree>(Pause::Long);
}

// The lesson about splinters may come before the one that is running. While none is, the next one is looked for anyway.
void GuideManager::HandleNewElementEvent(int element)
{
	constexpr int Splinter = 733;
	if (element == Splinter)
		CheckGuide();
}

void GuideManager::HandleUIPropertyEvent(const EventArgs_UIPropertyRefresh &change)
{
	if (mCurrentGuide == enGuide_GuideMax)
		return;
	const bool isWaitingForSticks =
		!IsLeading() && !IsCallPending<&GuideManager::GoOnWhenFree>() && !IsCallPending<&GuideManager::DoStep>();
	// The tutorial restarts, as it may take the view elsewhere now, and the player must have rested before that.
	if (change.propkId == eP_MagicStick && isWaitingForSticks) {
		Stop();
		CheckGuide();
	}
	if (change.propkId == eP_InstanceTask && change.iChangeValue > 0) // the turtle may eat before anybody talks of her
		GuideJumpStep(enGuide_GuideCompoundBait, 6);
}

void GuideManager::HandleAchievementFinishEvent(int task)
{
	if (task == 104)
		GuideJumpStep(enGuide_GuideCompoundWaterdroplets, 3);
	if (task == 105)
		GuideJumpStep(enGuide_GuideMakeOrder, 9);
	if (task == 110) // its tutorial may end before it opens the market
		OpenFunctions::FinishFunctionOpen(GuideFunctionOpen_Market);
	// On a slow connection, the task's tutorial has ended before this answer came, and no other was due then.
	CallLater<&GuideManager::CheckGuide>(NextGuideTime);
}

// Usually the window about a new task checks for a tutorial when it closes. On a slow connection that is too early.
void GuideManager::HandleAchievementCreateEvent()
{
	CallLater<&GuideManager::CheckGuide>(NextGuideTime);
}

// The server may know of more open features than this device; none is ever closed again. What it says of the tasks of
// the day may be out of date.
void GuideManager::OnRecvPackage(const GSProto::SCMessage &message)
{
	if (message.iCmd != GSProto::CMD_UPDATE_GUIDESTEP)
		return;
	UINetTipsSgl::Hidden();
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile || !message.scUpdateGuideStep || message.scUpdateGuideStep->iResult != 0)
		return;
	profile->mGuideStep = DailyTaskState::Join(profile->mGuideStep, message.scUpdateGuideStep->iGuideStep);
	OwnPlayer::Get()->SetPlayInfoData(profile);
	homeScreen::CheckDoors();
}
