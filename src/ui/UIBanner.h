#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"

#include <string>

class Label;

// A line of news that runs across the screen.
class UIBanner : public Component {
public:
	// Starts the line. Calls the handler when the whole line has left the screen on the left.
	void SetDisplay(const std::string &strContent, Handler<> back);

private:
	void OnFinishedEvent();

	// Filled in by the template.
	Ref<Label> mContent;
	float mSpeed = 40; // units a second

	Handler<> onBannerFinishDelegate;

	DESCRIBED(UIBanner, Component)
};
