#include "elements/ManualAction.h"

#include "board/TileMapEditorManager.h"
#include "config/ItemFactory.h"
#include "core/Global.h"
#include "core/QVAudioSgl.h"
#include "elements/ElementFactory.h"
#include "engine/Object.h"
#include "model/BagSystem.h"
#include "tutorial/GuideManager.h"
#include "ui/LocManager.h"
#include "ui/SampleTipsSgl.h"

DESCRIBE(ManualAction)

namespace {
// Tasks of the day.
constexpr int WorkTask = 156;
constexpr int WorkForEnergyTask = 159;
}

void ManualAction::Init()
{
	m_BlockProgress = BlockProgress::AddTo(GetObject());
	const QVGame::ElementItem &row = Row();
	const std::vector<int> steps = Global::SplitToIntArray(row.mActionParam, '#');
	if (steps.size() > 1)
		mSteps = {steps[0], steps[1]};
	m_BlockProgress->ShowWork(row.mPhysicalCost <= 0 && row.mHumanCost > 0, mSteps);
	FollowActivities();
	Listen(EVENT_MAP_TOUCH_BLOCK, Bind<&ManualAction::HandleTouchElement>(this));
}

void ManualAction::HandleMapClickBlockEvent(int, const Value &block)
{
	if (!IsSelf(block))
		return m_BlockProgress->HideAction();
	const QVGame::ElementItem &row = Row();
	m_BlockProgress->ShowAction({.title = TextOf(row.mBlockName),
		.button = TextOf(row.mActionLockDes),
		.seconds = BuildingTime(row.mHumanCost),
		.usualSeconds = row.mHumanCost * 0.001f,
		.energy = row.mPhysicalCost,
		.steps = row.mPhysicalCost > 0 ? mSteps : BlockProgress::Steps(),
		.start = Bind<&ManualAction::OnBtnCallBack>(this)});
	AdjustCamera();
}

void ManualAction::HandleTouchElement(int, const Value &block)
{
	if (block.IsNone())
		m_BlockProgress->HideAction();
}

void ManualAction::OnBtnCallBack()
{
	m_BlockProgress->HideAction();
	const QVGame::ElementItem &row = Row();
	if (TileMapEditorManager::IsMainGame() &&
		TileMapEditorManager::m_InProgressWorkerNum >= TileMapEditorManager::WorkerMax())
		return SampleTipsSgl::Open(LocManager::GetInstance().GetText(enLanguage::KEY_STR_448));
	if (!PayEnergy())
		return;
	if (row.mHumanCost > 0)
		TileMapEditorManager::playerDayTaskAdd(row.mPhysicalCost > 0 ? WorkForEnergyTask : WorkTask, 1);
	if (row.mPhysicalCost > 0)
		TileMapEditorManager::playerArchiveAdd(row.mActionArchiveType);
	QVAudioSgl::GetInstance().PlayUISoundEffect(ElementFactory::GetInstance().GetBeActionTargetSFX(ElementId(), 0));
	TriggerAfterClick();
	GuideManager::GetInstance().GuideJumpStep(enGuide_GuideCleanUpPools, 2);
	GuideManager::GetInstance().GuideJumpStep(enGuide_GuideCleanUpPools2, 1);
}

// The instance map has no energy, and asks for none.
bool ManualAction::PayEnergy() const
{
	const int cost = Row().mPhysicalCost;
	const ePropId counter = TileMapEditorManager::IsMainGame() ? eP_Energy : eP_ActivityInstanceEnergy;
	if (cost <= 0 || TileMapEditorManager::IsInstanceGame())
		return true;
	if (BoardCounters::GetInstance().Get(counter) < cost) {
		const auto &item = ItemFactory::GetInstance().GetItemOfCounter(counter);
		BagSystem::NotEnoughAssetTip(item ? item->mNameLocID : 0);
		return false;
	}
	TileMapEditorManager::AddEnergy(-cost);
	TileMapEditorManager::NotifyUIPropChanged(counter, BoardCounters::GetInstance().Get(counter), -cost, {});
	return true;
}
