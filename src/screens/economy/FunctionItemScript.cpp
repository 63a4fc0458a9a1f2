#include "screens/economy/FunctionItemScript.h"

#include "config/PlayerFactory.h"
#include "config/TextOf.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "screens/economy/CoinInfoPanel.h"

DESCRIBE(FunctionItemScript, mSpriteFunctionIcon, mLabelFunctionName, OnFunctionItemClick)

bool FunctionItemScript::SetDisplay(int iFunctionID)
{
	const auto &function = PlayerFactory::GetInstance().GetFunctionOpenItem(iFunctionID);
	if (!function)
		return false;
	mFunctionID = iFunctionID;
	mSpriteFunctionIcon->SetSprite(function->mFunctionIcon);
	mLabelFunctionName->SetText(TextOf(function->mFunctionNameLoc));
	return true;
}

void FunctionItemScript::OnFunctionItemClick()
{
	CoinInfoPanel::ShowTask(mFunctionID);
}
