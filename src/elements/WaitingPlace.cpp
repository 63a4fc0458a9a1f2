#include "elements/WaitingPlace.h"

#include "config/TextOf.h"
#include "ui/TileMapSampleTipsSgl.h"

DESCRIBE(WaitingPlace)

// A place that can be carried waits for nothing but its like, as all elements do, and has nothing to explain.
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
