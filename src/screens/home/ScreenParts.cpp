#include "screens/home/ScreenParts.h"

#include "config/TextOf.h"
#include "config/TimeTexts.h"
#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

namespace {
constexpr int SwitchOn = 59101, SwitchOff = 59102; // numbers of texts
}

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
	button->Find("SpriteBg/Label")->Get<Label>()->SetText(timeTexts::HHMMSS(seconds));
	if (button->IsActive() == (seconds > 0))
		return false;
	button->SetActive(seconds > 0);
	return true;
}

void ShowSwitch(Object &button, bool isOn)
{
	button.Find("Sprite")->Get<Sprite>()->SetSprite(isOn ? "switch_green" : "switch_red");
	const Ref<Label> label = button.Find("Label")->Get<Label>();
	label->SetText(TextOf(isOn ? SwitchOn : SwitchOff));
	label->GetObject().SetLocalPosition({isOn ? -22.f : 22.f, 2, 0});
	label->outlineColor =
		isOn ? Color{44 / 255.f, 119 / 255.f, 18 / 255.f, 1} : Color{105 / 255.f, 30 / 255.f, 30 / 255.f, 1};
}
}
