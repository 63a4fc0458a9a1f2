#include "screens/home/CalmEdges.h"

#include "engine/Object.h"
#include "engine/ui/Sprite.h"
#include "screens/home/ScreenParts.h"
#include "windows/UIRootCacheManager.h"

#include <algorithm>

DESCRIBE(CalmEdges, mDoors, mOffers, mHandle, OnHandleClick)

namespace {
constexpr int InSight = 3, CallingMarks = 2;
constexpr float NextDoor = 102, NextRow = 128;
constexpr float ForClocks = 14; // higher, so that the lowest clocks are seen

// The most important first. That of the orders is no mark but their state.
constexpr const char *marks[] = {"BottomLeft/Grid/DailyTask/SpriteTip", "BottomLeft/Grid/BuildActivity/SpriteTip",
	"BottomLeft/Grid/ChestActivity/SpriteTip", "BottomRight/Market/SpriteTip", "TopRight/SpriteSetting/SpriteRed",
	"BottomRight/Discoveries/SpriteTip", "BottomRight/NewMapBtn/SpriteTip", "TopRight/PetHouse/SpriteTip",
	"BottomLeft/Grid/MonthCard/SpriteTip", "TopRight/CurrencyProperty/Grid/B/SpriteRed"};

void ShowPart(const Object &door, const char *name, bool isShown)
{
	if (const Ref<Object> part = door.Find(name))
		part->SetLocalScale(Vec3(isShown ? 1 : 0));
}
}

void CalmEdges::OnLate()
{
	PlaceDoors();
	PlaceMarks();
}

void CalmEdges::PlaceDoors()
{
	mIsUnfolded = mIsUnfolded && !UIRootCacheManager::GetInstance().IsWindowOpen();
	int count = 0;
	for (const Ref<Object> &door : mDoors)
		if (door->IsActive())
			Place(*door, count++);
	mHandle->SetLocalPosition({38 + std::min(count, InSight) * NextDoor, 44, 0});
	int folded = std::max(count, InSight);
	for (const Ref<Object> &offer : mOffers)
		if (offer->IsActive())
			Place(*offer, folded++);
	mHandle->SetActive(folded > InSight);
	mHandle->Find("Sprite")->SetLocalAngles({0, 0, mIsUnfolded ? 180.f : 0.f});
}

// What is folded away lies in the handle: whatever flies there still finds its way.
void CalmEdges::Place(Object &door, int place)
{
	const int row = place / InSight;
	const bool isShown = row == 0 || mIsUnfolded;
	const float height = row * NextRow + (mIsUnfolded ? ForClocks : 0);
	door.SetLocalPosition(isShown ? Vec3(place % InSight * NextDoor, height, 0)
								  : mHandle->LocalPosition() - door.Parent()->LocalPosition());
	door.SetLocalScale(Vec3(isShown ? 1 : 0));
	ShowPart(door, "SpriteBg", mIsUnfolded);
	ShowPart(door, "SpriteProgress2", mIsUnfolded);
	ShowPart(door, "Name", !mIsUnfolded);
}

void CalmEdges::PlaceMarks()
{
	int calling = 0;
	for (const char *name : marks) {
		const Ref<Object> mark = screenParts::Find(GetObject(), name);
		if (!mark || !mark->IsActiveInHierarchy())
			continue;
		const bool isCalling = calling++ < CallingMarks;
		mark->Get<Sprite>()->SetSprite(isCalling ? "red_dot" : "bead");
		if (const Ref<Object> light = mark->Parent()->Find("SpriteTipLight"))
			light->SetLocalScale(Vec3(isCalling ? 1 : 0));
	}
}
