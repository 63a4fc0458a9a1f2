#include "elements/WaitingPlace.h"

#include "config/TextOf.h"
#include "ui/TileMapSampleTipsSgl.h"

DESCRIBE(WaitingPlace)

// One that can be carried about only waits for its like, as all elements do.
bool WaitingPlace::AnswersTap() const
{
	return Row().mMoveable != 0;
}

bool WaitingPlace::OnClickTrigger()
{
	if (AnswersTap())
		TileMapSampleTipsSgl::Open(TextOf(Row().mBlockDes));
	return false;
}
