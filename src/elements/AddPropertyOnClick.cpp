#include "elements/AddPropertyOnClick.h"

#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "core/NumberLists.h"
#include "elements/BlockGains.h"
#include "engine/Object.h"
#include "garden/OpenMap.h"
#include "garden/TaskReports.h"
#include "garden/rules/ElementId.h"

DESCRIBE(AddPropertyOnClick)

namespace {
constexpr int Counter = 1; // the kind of an award that is a counter, see AwardList.h
}

void AddPropertyOnClick::Init(const std::string &param)
{
	std::vector<int> numbers = Global::SplitToIntArray(param, '#');
	numbers.resize(3);
	m_type = numbers[0];
	m_property = numbers[1];
	m_num = numbers[2] != 0 ? numbers[2] : Count();
}

bool AddPropertyOnClick::OnClickTrigger()
{
	ReportDayTask(Row().mClickPickupDayTaskType);
	TaskReports::playerArchiveAdd(Row().mClickPickupArchiveType);
	const auto counter = ePropId(m_property);
	const Currency *currency = Currency::Of(m_property);
	const bool isCounted = m_type == Counter && currency && currency->Has(Currency::ByTap);
	// A worker whose block stands on the board counts as busy. The tap removes the block, which frees him: nothing has
	// to be added or requested.
	const bool isWorker = m_type == Counter && counter == eP_Worker;
	if (!isCounted && !isWorker) {
		TileMapEditorManager::instance->UseBlock_Send2Server(GetObject());
		return true;
	}
	if (isCounted)
		GainProperty(counter, m_num, GetObject().Position());
	else if (OpenMap::IsMainGame())
		TileMapEditorManager::NotifyUIPropChanged(
			counter, *TileMapEditorManager::m_InProgressWorkerNum, m_num, GetObject().Position());
	return true;
}
