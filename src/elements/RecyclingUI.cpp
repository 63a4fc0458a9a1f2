#include "elements/RecyclingUI.h"

#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/WorldText.h"

DESCRIBE(RecyclingUI, mTitleText, mButtonText, mGoldText, OnBtnClick)

void RecyclingUI::Show(const std::string &name, const std::string &action, int gold, Handler<> onClick)
{
	mTitleText->text = name;
	mButtonText->text = action;
	mGoldText->text = ToText(gold);
	mBtnEvent = std::move(onClick);
	GetObject().SetActive(true);
}

// What it does may end this.
void RecyclingUI::OnBtnClick()
{
	const Handler<> sell = mBtnEvent;
	sell();
}
