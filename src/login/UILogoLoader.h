#pragma once

#include "core/QVMonoSignleton.h"

// Creates the first screen in its scene.
class UILogoLoader : public QVMonoSignleton<UILogoLoader> {
protected:
	void OnCreated() override;

	DESCRIBED(UILogoLoader, Component)
};
