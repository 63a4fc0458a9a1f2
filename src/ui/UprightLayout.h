#pragma once

#include "engine/Component.h"

// A corner of the home screen. Where the screen is higher than wide everything is small, so what lies here becomes
// larger, and the counters stand in several rows.
class UprightLayout : public Component {
public:
	float scale = 1.4f;
	int columns = 3; // of the grid on this object

protected:
	void OnCreated() override;
	void OnDestroyed() override;

private:
	void Fit();

	DESCRIBED(UprightLayout, Component)
};
