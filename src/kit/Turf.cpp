#include "kit/Turf.h"

#include "engine/Object.h"
#include "engine/Renderer.h"
#include "kit/BlockMap.h"
#include "kit/QuilletFunctionalOverlay.h"

DESCRIBE(Turf)

void Turf::OnBindToMap()
{
	const auto &map = static_cast<const BlockMap &>(*parentMap);
	const MapCell above = CellOf(*parentBlock) - MapCell{0, 1};
	const bool isOpen = !map.IsFilled(above) && !map.backgrounds.GetBackgroundEntryFor(above);
	GetObject().Get<Renderer>()->SetEnabled(isOpen);
}
