#include "board/PlayerLists.h"

#include "garden/FoundElements.h"
#include "garden/PlayerMap.h"
#include "model/ActivityManager.h"
#include "records/gs_board.h"
#include "records/gs_message.h"

#include <numeric>

using namespace GSProto;

namespace {
FoundElements &Found()
{
	return FoundElements::GetInstance();
}

constexpr PlayerList lists[] = {
	{SaveMapFlags::ActivityRecord, [] { return ActivityManager::GetInstance().SaveActivityRecordsImplement(); },
		[](const stExternInfo &state) {
			ActivityManager::GetInstance().InitActivityRecords(state.lstActivityRecord);
			return true;
		}},
	{SaveMapFlags::ElementFlag,
		[] {
			return ExtraStateSave(
				enSaveMapExternInfoType_ElementFlag, eMM_MainGame, {.lstElementFlag = Found().Found()});
		},
		[](const stExternInfo &state) {
			Found().Load(state.lstElementFlag, state.lstElementAwardFlag);
			return Found().Found() == state.lstElementFlag;
		},
		[] { Found() = {}; }},
	{SaveMapFlags::ElementAwardFlag,
		[] {
			return ExtraStateSave(
				enSaveMapExternInfoType_ElementAwardFlag, eMM_MainGame, {.lstElementAwardFlag = Found().Awards()});
		},
		// Loaded by the row above, together with the elements.
		[](const stExternInfo &state) { return Found().Awards() == state.lstElementAwardFlag; }, [] { Found() = {}; }},
};
static_assert(std::accumulate(std::begin(lists), std::end(lists), int(SaveMapFlags::Counters),
				  [](int kinds, const PlayerList &list) { return kinds + list.kind; }) == SaveMapFlags::OfPlayer,
	"each list of the player has its row, so that it is saved and comes back");
}

std::span<const PlayerList> PlayerList::All()
{
	return lists;
}
