#pragma once

#include "engine/Component.h"

#include <string>

class Sprite;
class UITextureInfo;

// The face of a player, wherever one is shown.
class UIHeadPortrait : public Component {
public:
	void SetDisplay(const std::string &strAssetName);
	// Shows the face that a player has chosen, by its number (PlayerFactory::GetHeadPortraitIcon).
	void ShowHead(int head);

private:
	// Filled in by the template.
	Ref<Sprite> mSpriteBorder;
	Ref<UITextureInfo> mTexterHeadPortrait;

	DESCRIBED(UIHeadPortrait, Component)
};
