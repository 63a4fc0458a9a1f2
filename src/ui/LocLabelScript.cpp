#include "ui/LocLabelScript.h"

#include "config/LocManager.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "engine/Object.h"
#include "engine/WorldText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

DESCRIBE(LocLabelScript, mLanguageID)
DESCRIBE(LocArtLabelScript, mLanguageArtName)

void LocLabelScript::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_LANGUAGE_CONFIG_CHANGE, Bind<&LocLabelScript::SetDisplay>(this));
	SetDisplay();
}

void LocLabelScript::Say(int text)
{
	mLanguageID = text;
	SetDisplay();
}

void LocLabelScript::SetDisplay()
{
	const std::string text = TextOf(mLanguageID);
	if (Ref<Label> label = GetObject().Get<Label>())
		label->SetText(text);
	if (Ref<WorldText> label = GetObject().Get<WorldText>())
		label->text = text;
}

void LocArtLabelScript::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_LANGUAGE_CONFIG_CHANGE, Bind<&LocArtLabelScript::SetDisplay>(this));
	SetDisplay();
}

void LocArtLabelScript::SetDisplay()
{
	Ref<Sprite> sprite = GetObject().Get<Sprite>();
	if (!sprite)
		return;
	sprite->SetSprite(mLanguageArtName + (LocManager::GetLanguage() == enLocalization::KEY_CN ? "_1" : "_2"));
	sprite->UseOwnSize();
}
