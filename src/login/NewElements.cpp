#include "login/NewElements.h"

#include "board/Reached.h"
#include "board/TileMapEditorManager.h"
#include "garden/ElementFactory.h"
#include "garden/FoundElements.h"
#include "garden/OpenMap.h"

bool newElements::Has()
{
	return Has(TileMapEditorManager::HasInstance() && !OpenMap::IsInstanceGame());
}

bool newElements::Has(bool isHome)
{
	const int first = isHome ? 1 : 11; // the first of six series
	for (int series = first; series < first + 6; series++)
		for (const auto &run : ElementFactory::GetInstance().GetElementItemListBySeriesType(series))
			for (const auto &element : run)
				if (FoundElements::CanGetElementAward(element->mBlockID))
					return true;
	return false;
}

void newElements::Remove(int element)
{
	reached::SetAward(element, false);
}
