#include "elements/WaitingPlace.h"

#include "config/TextOf.h"
#include "ui/TileMapSampleTipsSgl.h"

DESCRIBE(WaitingPlace)

// Elements that can be carried may change in the same way, such as the parts of shops. They are no places that wait,
// and explain nothing.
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
