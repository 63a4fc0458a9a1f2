#include "screens/home/ScreenParts.h"

#include "core/GameTool.h"
#include "engine/Object.h"
#include "engine/ui/Label.h"

namespace screenParts {
Ref<Object> Find(const Object &screen, std::string_view name)
{
	return screen.Find("Panel/Container/" + std::string(name));
}

void Show(const Object &screen, std::string_view name, bool isShown)
{
	if (const Ref<Object> part = Find(screen, name))
		part->SetActive(isShown);
}

void ShowRed(const Object &screen, const std::string &door, bool isShown)
{
	Show(screen, door + "/SpriteTip", isShown);
	Show(screen, door + "/SpriteTipLight", isShown);
}

bool ShowCountdown(const Object &screen, const std::string &door, int seconds)
{
	const Ref<Object> button = Find(screen, door);
	if (!button)
		return false;
	button->Find("SpriteBg/Label")->Get<Label>()->SetText(GameTool::GetFreeChestDscTimeBySecond(seconds));
	if (button->IsActive() == (seconds > 0))
		return false;
	button->SetActive(seconds > 0);
	return true;
}
}
