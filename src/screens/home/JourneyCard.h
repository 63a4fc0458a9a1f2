#pragma once

#include "engine/Component.h"

class Label;
class UITextureInfo;

// While the map of the island or of a festival loads, the loading screen shows where the player is going.
class JourneyCard : public Component {
protected:
	void OnStart() override;

private:
	// Filled in by the scene.
	Ref<UITextureInfo> mPicture;
	Ref<Label> mName;

	DESCRIBED(JourneyCard, Component)
};
