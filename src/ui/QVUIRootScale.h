#pragma once

#include "engine/Component.h"

// Beside the root of a scene's screens: on a screen that is narrower than they were drawn for, everything becomes
// smaller, so that nothing lies outside.
class QVUIRootScale : public Component {
protected:
	void OnCreated() override;
	void OnDestroyed() override;

private:
	void Fit();

	DESCRIBED(QVUIRootScale, Component)
};
