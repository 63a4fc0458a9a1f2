#pragma once

#include "engine/Component.h"

class Label;
class UITextureInfo;

// While the island or the festival is being built, the loading picture shows where the journey goes.
class JourneyCard : public Component {
protected:
	void OnStart() override;

private:
	// Filled in by the scene.
	Ref<UITextureInfo> mPicture;
	Ref<Label> mName;

	DESCRIBED(JourneyCard, Component)
};
