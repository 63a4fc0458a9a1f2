#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class Widget;

// Where the screen is higher than wide everything on it is small, so what lies here becomes larger: the corners of the
// home screen, whose counters then stand in several rows, windows, as far as there is room for their frame, and people
// who talk, who have another place then.
class UprightLayout : public Component {
public:
	float scale = 1.4f;
	int columns = 3;   // of the grid on this object
	Ref<Widget> frame; // of a window
	Vec3 place{0};     // 0: stays where it is

protected:
	void OnCreated() override;
	void OnDestroyed() override;

private:
	void Fit();

	Vec3 mPlace{0}; // on other screens

	DESCRIBED(UprightLayout, Component)
};
