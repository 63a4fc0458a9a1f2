#pragma once

#include "core/QVMonoSignleton.h"

// Shows the picture that covers the screen until the first scene is there. It comes from the built-in template
// "UISplash".
class UISplashLoader : public QVMonoSignleton<UISplashLoader> {
protected:
	void OnCreated() override;

	DESCRIBED(UISplashLoader, Component)
};
