#include "elements/WaitingPlace.h"

#include "config/LocManager.h"
#include "ui/TileMapSampleTipsSgl.h"

DESCRIBE(WaitingPlace)

bool WaitingPlace::OnClickTrigger()
{
	// What can be carried about waits for its like, as all things do.
	if (Row().mMoveable != 0)
		TileMapSampleTipsSgl::Open(LocManager::GetInstance().GetText(Row().mBlockDes));
	return false;
}
