#include "elements/ArrowObj.h"

#include "config/TextOf.h"
#include "engine/Object.h"
#include "engine/WorldText.h"

DESCRIBE(ArrowObj, mText)

void ArrowObj::SetDisplay(bool isBuilding)
{
	constexpr int CollectText = 2593, BuildText = 2594;
	mText->text = TextOf(isBuilding ? BuildText : CollectText);
}
