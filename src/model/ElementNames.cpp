#include "model/ElementNames.h"

#include "config/ItemFactory.h"
#include "config/LocManager.h"
#include "config/WelfareFactory.h"
#include "engine/Text.h"
#include "garden/ElementFactory.h"
#include "model/ActivityManager.h"

int ElementNameLocID(std::string_view name)
{
	const std::vector<std::string> names = Split(name, '#');
	if (names.size() == 1)
		return TryReadInt(names[0]).value_or(0);
	const auto &activity =
		WelfareFactory::GetInstance().GetActivityTimeItem(ActivityManager::GetCurrentMapActivityID());
	const std::size_t look = activity ? activity->mBlockShinID : names.size();
	return look < names.size() ? TryReadInt(names[look]).value_or(0) : 0;
}

std::string ItemFactory::GetNameByElementID(int iElementID)
{
	const auto &element = ElementFactory::GetInstance().ElementItem(iElementID);
	return element ? LocManager::GetInstance().GetText(ElementNameLocID(element->mBlockName), false) : "";
}
