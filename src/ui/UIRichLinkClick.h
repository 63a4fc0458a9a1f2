#pragma once

#include "engine/Component.h"
#include "engine/ui/TouchListener.h"

// On the object of a label with links: follows the one that the player touches (see Links.h).
class UIRichLinkClick : public Component, public TouchListener {
public:
	void TouchClicked() override;

	DESCRIBED(UIRichLinkClick, Component)
};
