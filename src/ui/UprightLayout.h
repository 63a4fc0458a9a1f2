#pragma once

#include "engine/Component.h"

class Widget;

// Where the screen is higher than wide everything on it is small, so what lies here becomes larger: the corners of the
// home screen, whose counters then stand in several rows, and windows, as far as there is room for their frame.
class UprightLayout : public Component {
public:
	float scale = 1.4f;
	int columns = 3;   // of the grid on this object
	Ref<Widget> frame; // of a window

protected:
	void OnCreated() override;
	void OnDestroyed() override;

private:
	void Fit();

	DESCRIBED(UprightLayout, Component)
};
