#pragma once

#include "engine/Component.h"
#include "engine/ui/TouchListener.h"

// Beside a label with links: follows the touched one (see Links.h).
class UIRichLinkClick : public Component, public TouchListener {
public:
	void TouchClicked() override;

	DESCRIBED(UIRichLinkClick, Component)
};
