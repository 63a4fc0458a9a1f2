#include "elements/ManualAction.h"

#include "board/TileMapEditorManager.h"
#include "config/ItemFactory.h"
#include "core/QVAudioSgl.h"
#include "elements/BlockProgress.h"
#include "elements/ElementFactory.h"
#include "engine/Object.h"
#include "model/BagSystem.h"
#include "ui/LocManager.h"
#include "ui/SampleTipsSgl.h"

DESCRIBE(ManualAction)

namespace {
// Tasks of the day.
constexpr int WorkTask = 156;
constexpr int WorkForEnergyTask = 159;

std::string TextOf(const std::string &name)
{
	return LocManager::GetInstance().GetText(ElementFactory::ElementNameLocID(name));
}
}

void ManualAction::Init()
{
	m_BlockProgress = BlockProgress::AddTo(GetObject());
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
		.energy = row.mPhysicalCost,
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
