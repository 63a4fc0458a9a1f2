#include "screens/home/DoorShelf.h"

#include "engine/Object.h"
#include "windows/UIRootCacheManager.h"

#include <algorithm>

DESCRIBE(DoorShelf, mGrid, mOffers, mHandle, mNextDoor, OnHandleClick)

namespace {
constexpr int InSight = 3;
constexpr float NextRow = 136;
constexpr float ForClocks = 18; // how much higher the unfolded doors stand, so that the lowest clocks are seen

void ShowPart(const Object &door, const char *name, bool isShown)
{
	if (const Ref<Object> part = door.Find(name))
		part->SetLocalScale(Vec3(isShown ? 1 : 0));
}
}

void DoorShelf::OnCreated()
{
	mDoors = mGrid->Children();
	std::erase_if(mDoors, [this](const Ref<Object> &door) { return std::ranges::count(mOffers, door) > 0; });
}

void DoorShelf::OnFrame()
{
	if (mIsUnfolded && UIRootCacheManager::GetInstance().IsWindowOpen())
		Unfold(false);
}

void DoorShelf::OnLate()
{
	if (mPlaced != Shown())
		LayOut();
}

unsigned DoorShelf::Shown() const
{
	unsigned shown = 0;
	for (const auto *group : {&mDoors, &mOffers})
		for (const Ref<Object> &door : *group)
			shown = shown << 1 | door->IsActive();
	return shown;
}

void DoorShelf::OnHandleClick()
{
	Unfold(!mIsUnfolded);
}

void DoorShelf::Unfold(bool isUnfolded)
{
	mIsUnfolded = isUnfolded;
	LayOut();
}

void DoorShelf::LayOut()
{
	mPlaced = Shown();
	const auto isThere = [](const Ref<Object> &door) { return door->IsActive(); };
	// The handle stands beside the last of the doors that are always visible.
	if (const int count = std::min(int(std::ranges::count_if(mDoors, isThere)), InSight); !mDoors.empty())
		mHandle->SetLocalPosition({38 + count * mNextDoor, 44, 0});
	mHandle->Find("Sprite")->SetLocalAngles({0, 0, mIsUnfolded ? 180.f : 0.f});
	int shown = 0, folded = 0;
	const auto fold = [&](Object &door) {
		Place(door, {folded % InSight * mNextDoor, (1 + folded / InSight) * NextRow}, mIsUnfolded);
		folded++;
	};
	for (const Ref<Object> &door : mDoors)
		if (isThere(door) && shown < InSight)
			Place(*door, {shown++ * mNextDoor, 0}, true);
		else if (isThere(door))
			fold(*door);
	for (const Ref<Object> &offer : mOffers)
		if (isThere(offer))
			fold(*offer);
	mHandle->SetActive(folded > 0);
}

// Doors that are folded away lie behind the handle, so that icons that fly to them still have a target.
void DoorShelf::Place(Object &door, Vec2 place, bool isShown)
{
	const Vec3 handle = mHandle->LocalPosition() - door.Parent()->LocalPosition();
	door.SetLocalPosition(isShown ? Vec3(place.x, place.y + (mIsUnfolded ? ForClocks : 0), 0) : handle);
	door.SetLocalScale(Vec3(isShown ? 1 : 0));
	ShowPart(door, "SpriteBg", mIsUnfolded);
}
