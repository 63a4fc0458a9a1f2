#include "elements/ManualAction.h"

#include "board/BlockPanel.h"
#include "board/BlockProgress.h"
#include "board/BoardHints.h"
#include "board/BoardMoment.h"
#include "board/BoardView.h"
#include "board/BoardWorkers.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/ItemFactory.h"
#include "config/QVAudioSgl.h"
#include "config/TextOf.h"
#include "core/NumberLists.h"
#include "elements/FlyingHelper.h"
#include "elements/ReduceProgressTime.h"
#include "elements/TimerDisappear.h"
#include "engine/Object.h"
#include "garden/BoardCounters.h"
#include "garden/ElementFactory.h"
#include "garden/OpenMap.h"
#include "garden/TaskReports.h"
#include "garden/rules/ElementId.h"
#include "model/ActivityManager.h"
#include "model/BagSystem.h"
#include "model/ElementNames.h"
#include "model/OpenFunctions.h"
#include "model/PlayInfoData.h"
#include "ui/TileMapSampleTipsSgl.h"
#include "windows/HomeScreen.h"
#include "windows/SampleTipsSgl.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(ManualAction)

namespace {
// Tasks of the day.
constexpr int WorkTask = 156;
constexpr int WorkForEnergyTask = 159;

constexpr int TooLittleTimeText = 905;

// Ruins: their first step takes away what stands there.
constexpr int recycleElementList[] = {860, 880, 900, 920, 950, 970, 990, 1010, 1030};

constexpr int WorkWithoutSteps = 1002; // a type of elements whose steps are only shown in the panel

constexpr int FirstLandscapeSite = 1140, FirstLandscape = 111600000;

bool AreAllBusy()
{
	return TileMapEditorManager::m_InProgressWorkerNum >= BoardWorkers::GetInstance().Max();
}

// Called when all workers are busy. Shows where one of them is, if possible one in view, or, to a player who knows that
// by now, how to get another worker.
void MoveToWorkerTarget()
{
	constexpr int LevelToBuy = 6, OwnWorkers = 2;
	if (PlayInfoData::iCurrentLevel() >= LevelToBuy && TileMapEditorManager::m_InProgressWorkerNum == OwnWorkers &&
		BoardWorkers::GetInstance().Max() == OwnWorkers &&
		!OpenFunctions::isFunctionOpen(GuideFunctionOpen_GuideBuyWorker)) {
		homeScreen::PointAtWorkers();
		return OpenFunctions::FinishFunctionOpen(GuideFunctionOpen_GuideBuyWorker);
	}
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Board *board = manager->GetBoard();
	Ref<Object> busy;
	for (PieceId piece : board ? board->Pieces() : std::vector<PieceId>()) {
		const Ref<Object> block = manager->Elements()->BlockOf(piece);
		if (block && block->Get<TimerDisappear>() &&
			ElementFactory::GetInstance().KindItem(board->Find(piece)->element).mHumanCost > 0 &&
			(!busy || boardView::IsInView(block)))
			busy = block;
	}
	if (busy)
		BoardHints::GetInstance().PointAt(*busy);
}
}

void ManualAction::Init()
{
	m_BlockProgress = BlockProgress::AddTo(GetObject());
	const QVGame::ElementItem &row = Row();
	mSteps = WorkSteps::Read(row.mActionParam);
	mSteps.isRuin = std::ranges::count(recycleElementList, ElementId()) > 0;
	// Elements that grow show their level in that place instead.
	if (ElementId() <= elementId::Step)
		m_BlockProgress->ShowWork(
			row.mPhysicalCost <= 0 && row.mHumanCost > 0, row.mTypeId == WorkWithoutSteps ? WorkSteps() : mSteps);
	if (ElementFactory::GetInstance().KindItem(row.mElementAfterClick).mActivityAward > 0)
		BearMark("BuildActivityIcon", &ActivityManager::IsInBuildingActivityTime);
	Listen({EVENT_MAP_TOUCH_BLOCK, Bind<&ManualAction::HandleTouchElement>(this)});
}

void ManualAction::HandleMapClickBlockEvent(const Ref<Object> &block)
{
	if (GetObject().Get<TimerDisappear>())
		return; // TimerDisappear handles the tap
	if (!IsSelf(block))
		return m_BlockProgress->Panel().Hide();
	const QVGame::ElementItem &row = Row();
	m_BlockProgress->Panel().Show({.title = ElementNameLocID(row.mBlockName),
		.button = ElementNameLocID(row.mActionLockDes),
		.seconds = UseHumanTimeCost(),
		.usualSeconds = row.mHumanCost * 0.001f,
		.energy = row.mPhysicalCost,
		.steps = row.mPhysicalCost > 0 ? mSteps : WorkSteps(),
		.start = Bind<&ManualAction::OnBtnCallBack>(this),
		.useHelper = FindHelper() ? Bind<&ManualAction::OnBtnUseAccCallBack>(this) : nullptr});
	AdjustCamera();
}

void ManualAction::HandleTouchElement(const Ref<Object> &block)
{
	if (!block)
		m_BlockProgress->Panel().Hide();
}

void ManualAction::OnBtnCallBack()
{
	m_BlockProgress->Panel().Hide();
	const QVGame::ElementItem &row = Row();
	if (OpenMap::IsMainGame() && AreAllBusy()) {
		SampleTipsSgl::Open(TextOf(enLanguage::KEY_STR_448));
		return MoveToWorkerTarget();
	}
	if (!PayEnergy())
		return;
	if (row.mHumanCost > 0)
		TaskReports::playerDayTaskAdd(row.mPhysicalCost > 0 ? WorkForEnergyTask : WorkTask, 1);
	if (row.mHumanCost > 0 && row.mPhysicalCost > 0)
		TaskReports::playerArchiveAdd(row.mActionArchiveType);
	QVAudioSgl::GetInstance().PlayUISoundEffect(
		ElementFactory::GetInstance().GetBeActionTargetSFX(ElementId(), OpenMap::m_ActivityBlockSkinId));
	const int element = ElementId();
	TriggerAfterClick();
	if (element == FirstLandscapeSite)
		OfferWindow(enFuncName_FenroFirstLandscapeHelp, {FirstLandscape});
	onBoardMoment.Raise(BoardMoment::Worked);
}

// Takes the energy that the work costs. Returns false, and tells the player, when he has too little. The island has no
// energy, and its work costs none.
bool ManualAction::PayEnergy() const
{
	const int cost = Row().mPhysicalCost;
	const ePropId counter = OpenMap::IsMainGame() ? eP_Energy : eP_ActivityInstanceEnergy;
	if (cost <= 0 || OpenMap::IsInstanceGame())
		return true;
	if (BoardCounters::GetInstance().Get(counter) < cost) {
		const auto &item = ItemFactory::GetInstance().GetItemOfCounter(counter);
		BagSystem::NotEnoughAssetTip(item ? item->mNameLocID : 0);
		return false;
	}
	BoardCounters::AddEnergy(-cost);
	return true;
}

// Returns the first helper with enough time for this work. Helpers are only offered while all workers are busy, and for
// work that costs no energy.
Ref<ReduceProgressTime> ManualAction::FindHelper() const
{
	if (Row().mPhysicalCost > 0 || !AreAllBusy() || FlyingHelper::IsBlockInAcceleratePairs(GetObject()))
		return nullptr;
	for (const Ref<ReduceProgressTime> &helper :
		TileMapEditorManager::instance->Elements()->GetObject().GetAllBelow<ReduceProgressTime>())
		if (helper->LeftTime() > UseHumanTimeCost())
			return helper;
	return nullptr;
}

void ManualAction::OnBtnUseAccCallBack()
{
	m_BlockProgress->Panel().Hide();
	if (const Ref<ReduceProgressTime> helper = FindHelper())
		FlyingHelper::CreateRedManFly(helper->GetObject(), GetObject());
}

bool ManualAction::TakeBlock(Object &dropped)
{
	const Ref<ReduceProgressTime> helper = dropped.Get<ReduceProgressTime>();
	if (!helper || Row().mPhysicalCost > 0 || FlyingHelper::IsBlockInAcceleratePairs(GetObject()))
		return false;
	if (helper->LeftTime() < int(UseHumanTimeCost())) {
		TileMapSampleTipsSgl::Open(TextOf(TooLittleTimeText));
		return false;
	}
	return FlyingHelper::CreateRedManFly(dropped, GetObject());
}

float ManualAction::UseHumanTimeCost() const
{
	return BuildingTime(Row().mHumanCost);
}

// Skips the work itself: the block becomes the result of the work at once.
void ManualAction::OnAccelerate(int redManId)
{
	const QVGame::ElementItem &work = ElementFactory::GetInstance().KindItem(Row().mElementAfterClick);
	const std::vector<int> change = Global::SplitToIntArray(work.mElementLeftTime, '#');
	ReduceProgressTime::ComeBack(redManId, int(UseHumanTimeCost()), Self().area.anchor);
	TaskReports::playerDayTaskAdd(WorkTask, 1);
	EndWork(work, change.size() == 2 ? change[1] : 0);
}
