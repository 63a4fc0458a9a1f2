#include "ui/UIHeadPortrait.h"

#include "config/PlayerFactory.h"
#include "engine/ui/Sprite.h"
#include "ui/UITextureInfo.h"

DESCRIBE(UIHeadPortrait, mSpriteBorder, mTexterHeadPortrait)

void UIHeadPortrait::SetDisplay(const std::string &strAssetName)
{
	mTexterHeadPortrait->SetDisplay(strAssetName);
}

void UIHeadPortrait::ShowHead(int head)
{
	SetDisplay(PlayerFactory::GetInstance().GetHeadPortraitIcon(head));
}
