#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"

#include <string>

class Label;

// A line of news that runs across the screen.
class UIBanner : public Component {
public:
	// The handler is called when it has run out on the left.
	void SetDisplay(const std::string &strContent, Handler<> back);

private:
	void OnFinishedEvent();

	// Filled in by the template.
	Ref<Label> mContent;
	float mSpeed = 40; // units a second

	Handler<> onBannerFinishDelegate;

	DESCRIBED(UIBanner, Component)
};
