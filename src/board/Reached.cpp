#include "board/Reached.h"

#include "board/BoardSession.h"
#include "config/PlayerFactory.h"
#include "core/GlobalEventManager.h"
#include "garden/BoardCounters.h"
#include "garden/ElementFactory.h"
#include "garden/FoundElements.h"
#include "garden/OpenMap.h"
#include "garden/PlayerMap.h"
#include "garden/SaveSchedule.h"
#include "garden/rules/ElementId.h"
#include "garden/rules/Search.h"
#include "model/PlayInfoData.h"

#include <algorithm>

int reached::Level()
{
	if (!OpenMap::IsMainGame())
		return PlayerFactory::GetInstance().GetInstanceLevelByTotalExp(
			BoardCounters::GetInstance().Get(eP_InstanceExp));
	return std::max(1, PlayInfoData::iCurrentLevel());
}

void reached::Find(int element)
{
	onElementStands.Raise();
	if (!ElementFactory::GetInstance().IsBeNewFound(element) || !FoundElements::GetInstance().Find(element))
		return;
	BoardSession::GetInstance().Save(nullptr, SaveMapFlags::ElementFlag);
	SetAward(element, true);
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_FOUND_NEW_BLOCK, elementId::KindOf(element));
}

void reached::SetAward(int element, bool isWaiting)
{
	if (ElementFactory::GetInstance().IsBeNewFound(element) &&
		FoundElements::GetInstance().SetAward(element, isWaiting))
		BoardSession::GetInstance().Save(nullptr, SaveMapFlags::ElementAwardFlag);
}

bool reached::IsMissing(int element)
{
	if (!OpenMap::IsActivityMap())
		return FoundElements::IsElementLocked(element);
	const std::shared_ptr<PlayerMap> map = OpenMap::Get();
	return !map || !FindOpenOrIsotope(map->board, element);
}
