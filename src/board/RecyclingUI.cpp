#include "board/RecyclingUI.h"

#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/WorldText.h"
#include "engine/ui/WidgetTouch.h"
#include "ui/LocLabelScript.h"

DESCRIBE(RecyclingUI, mTitleText, mButtonText, mGoldText, OnBtnClick)

void RecyclingUI::Show(int name, int action, int gold, Handler<> onClick)
{
	mTitleText->Say(name);
	mButtonText->Say(action);
	mGoldText->text = ToText(gold);
	mBtnEvent = std::move(onClick);
	GetObject().SetActive(true);
}

// Selling may destroy this component, so it calls a copy of the handler.
void RecyclingUI::OnBtnClick()
{
	WidgetTouch::AskAnew();
	const Handler<> sell = mBtnEvent;
	sell();
}
