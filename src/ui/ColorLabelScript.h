#pragma once

#include "engine/Component.h"

// On the object of a label whose template uses common colours: notes which ones, by the numbers of GameTool::GetColor.
// The label already has the colours; the numbers only help to find the label when a common colour changes.
class ColorLabelScript : public Component {
public:
	// Filled in by the template.
	int mColor_Tint = 0;   // the colour of the letters
	int mColor_Effect = 0; // the colour of their outline

	DESCRIBED(ColorLabelScript, Component)
};
