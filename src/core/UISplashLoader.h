#pragma once

#include "core/QVMonoSignleton.h"

// Shows the built-in template "UISplash", a picture for a screen on which nothing else is ready, until DestroyInstance.
// The game does not use it.
class UISplashLoader : public QVMonoSignleton<UISplashLoader> {
protected:
	void OnCreated() override;

	DESCRIBED(UISplashLoader, Component)
};
