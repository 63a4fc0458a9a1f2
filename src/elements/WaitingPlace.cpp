#include "elements/WaitingPlace.h"

#include "config/TextOf.h"
#include "ui/TileMapSampleTipsSgl.h"

DESCRIBE(WaitingPlace)

bool WaitingPlace::OnClickTrigger()
{
	// One that can be carried about only waits for its like, as all elements do.
	const bool isFixed = Row().mMoveable != 0;
	if (isFixed)
		TileMapSampleTipsSgl::Open(TextOf(Row().mBlockDes));
	return false;
}
