#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

// On the object of a UIRoot: if the screen is narrower than the one for which the widgets were drawn, all of them
// become smaller, so that nothing lies outside. Some roots are also drawn for an upright screen, in units of its own.
class QVUIRootScale : public Component {
protected:
	void OnCreated() override;
	void OnDestroyed() override;

private:
	void Fit();
	Vec2 DesignSize() const;

	// Filled in by the template.
	bool useRealScreen = false;            // fills a wide screen from side to side; on a narrow one a unit is a pixel
	bool runOnlyOnce = false;              // keeps its first scale when the screen changes
	int aspectWidth = 0, aspectHeight = 0; // the size of the design for upright screens; 0: none

	DESCRIBED(QVUIRootScale, Component)
};
