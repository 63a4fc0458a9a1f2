#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

// Beside the root of a scene's screens: on a screen that is narrower than they were drawn for, everything becomes
// smaller, so that nothing lies outside. Some are drawn for an upright screen as well, which then has units of its own.
class QVUIRootScale : public Component {
protected:
	void OnCreated() override;
	void OnDestroyed() override;

private:
	void Fit();
	Vec2 DesignSize() const;

	// Filled in by the template.
	bool useRealScreen = false;            // fills a wide screen from side to side; on a narrow one a unit is a pixel
	bool runOnlyOnce = false;              // stays as it was at the start when the screen changes
	int aspectWidth = 0, aspectHeight = 0; // of an upright screen; 0: drawn for wide ones only

	DESCRIBED(QVUIRootScale, Component)
};
