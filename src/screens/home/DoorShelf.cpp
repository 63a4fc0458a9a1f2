#include "screens/home/DoorShelf.h"

#include "engine/Object.h"
#include "engine/ui/Grid.h"

DESCRIBE(DoorShelf)

void DoorShelf::LayOut()
{
	mPlaced = Shown();
	GetObject().Get<Grid>()->LayOut();
}

void DoorShelf::OnLate()
{
	if (mPlaced != Shown())
		LayOut();
}

unsigned DoorShelf::Shown() const
{
	unsigned shown = 0;
	for (const Ref<Object> &door : GetObject().Children())
		shown = shown << 1 | door->IsActive();
	return shown;
}
