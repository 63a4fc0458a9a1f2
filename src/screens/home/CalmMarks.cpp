#include "screens/home/CalmMarks.h"

#include "engine/Object.h"
#include "engine/ui/Sprite.h"
#include "screens/economy/FenroMarketScript.h"
#include "screens/home/FenroMapSelectScript.h"
#include "screens/home/ScreenParts.h"
#include "screens/home/TuvoCurrencyPropertyItemScript.h"

DESCRIBE(CalmMarks)

namespace {
constexpr int CallingMarks = 2;

bool Always()
{
	return true;
}

// The most important first. The orders are missing, as their door shows a state and not a mark.
constexpr struct {
	const char *name;
	bool (*isFree)();
} marks[] = {
	{"TopLeft/Reward/SpriteTip", Always},
	{"BottomLeft/Grid/DailyTask/SpriteTip", Always},
	{"BottomLeft/Grid/BuildActivity/SpriteTip", Always},
	{"BottomLeft/Grid/ChestActivity/SpriteTip", Always},
	{"TopLeft/MapActivity/SpriteTip", Always},
	{"BottomRight/Market/SpriteTip", FenroMarketScript::isGetFreeChest},
	{"TopRight/SpriteSetting/SpriteRed", Always}, // mail
	{"BottomRight/Discoveries/SpriteTip", Always},
	{"BottomRight/NewMapBtn/SpriteTip", FenroMapSelectScript::IsAnythingFree},
	{"BottomLeft/BackMain/SpriteTip", Always},
	{"TopRight/PetHouse/SpriteTip", Always},
	{"BottomLeft/Grid/MonthCard/SpriteTip", Always},
	{"TopRight/CurrencyProperty/Grid/B/SpriteRed", TuvoCurrencyPropertyItemScript::IsEnergyFree},
	// The energy of the festivals.
	{"TopRight/CurrencyProperty/Grid/A/SpriteRed", TuvoCurrencyPropertyItemScript::IsEnergyFree},
};
}

void CalmMarks::OnStart()
{
	CallEvery<&CalmMarks::Look>(0, 0.25f);
}

void CalmMarks::Look()
{
	int calling = 0;
	for (const auto &[name, isFree] : marks) {
		const Ref<Object> mark = screenParts::Find(GetObject(), name);
		if (!mark || !mark->IsActiveInHierarchy())
			continue;
		const bool isCalling = calling < CallingMarks && isFree();
		calling += isCalling;
		mark->Get<Sprite>()->SetSprite(isCalling ? "red_dot" : "bead");
		if (const Ref<Object> light = mark->Parent()->Find("SpriteTipLight"))
			light->SetLocalScale(Vec3(isCalling ? 1 : 0));
	}
}
