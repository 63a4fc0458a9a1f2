#include "elements/WaitingPlace.h"

#include "config/TextOf.h"
#include "ui/TileMapSampleTipsSgl.h"

DESCRIBE(WaitingPlace)

// False for elements that can be carried, such as the parts of shops: they change in the same way, but are no places
// that wait, and so a tap explains nothing.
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
