#pragma once

#include "engine/Component.h"

class Label;

// Lies over a board until it stands. When that takes too long, the game starts again from the logo scene.
class UILoading : public Component {
protected:
	void OnStart() override;

private:
	void ReturnToLogo();

	Ref<Label> mTips; // filled in by the scene

	DESCRIBED(UILoading, Component)
};
