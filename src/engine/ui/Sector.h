#pragma once

#include "engine/ui/Widget.h"

// A part of a disc in one colour, from the top clockwise: how much of a time has passed. The disc fills the widget.
class Sector : public Widget {
public:
	float fill = 1;

protected:
	void OnDraw(const DrawContext &context) override;

	DESCRIBED(Sector, Widget)
};
