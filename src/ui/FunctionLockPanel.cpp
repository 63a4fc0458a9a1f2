#include "ui/FunctionLockPanel.h"

#include "config/LocManager.h"
#include "config/PlayerFactory.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "ui/UITextureInfo.h"

DESCRIBE(FunctionLockPanelScript, mTextureInfo, mSpriteIcon, mLabelDes, mLabelTitle, OnCloseClick)
DESCRIBE(FunctionLockPanelSgel, Open)

namespace {
constexpr int OpensAtLevel = 61402;
}

void FunctionLockPanelScript::Show(int iFunctionID, int iLevel)
{
	const auto &function = PlayerFactory::GetInstance().GetFunctionOpenItem(iFunctionID);
	if (!function)
		return;
	const LocManager &texts = LocManager::GetInstance();
	mLabelTitle->SetText(texts.GetText(function->mFunctionNameLoc));
	mLabelDes->SetText(
		function->mNotice ? texts.GetText(function->mNotice) : Format(texts.GetText(OpensAtLevel), iLevel));
	mTextureInfo->SetDisplay(function->mFunctionTexture);
	mSpriteIcon->SetSprite(function->mFunctionTexture.empty() ? function->mFunctionIcon : "");
}

void FunctionLockPanelScript::OnCloseClick()
{
	FunctionLockPanelSgel::PopHidden();
}

void FunctionLockPanelSgel::Open(int iFunctionID, int iLevel)
{
	if (const Ref<FunctionLockPanelScript> window = UIWindowSgl::Open())
		window->Show(iFunctionID, iLevel);
}
