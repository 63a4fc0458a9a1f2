#pragma once

#include "core/QVMonoSignleton.h"

// Puts the first screen into its scene.
class UILogoLoader : public QVMonoSignleton<UILogoLoader> {
protected:
	void OnCreated() override;

	DESCRIBED(UILogoLoader, Component)
};
