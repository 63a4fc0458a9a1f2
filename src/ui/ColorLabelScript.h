#pragma once

#include "engine/Component.h"

// Beside a label whose template has taken its colours from the common ones: which of them, by the numbers of
// GameTool::GetColor. The label itself has the colours; these are for whoever changes the common ones.
class ColorLabelScript : public Component {
public:
	// Filled in by the template.
	int mColor_Tint = 0;   // of the letters
	int mColor_Effect = 0; // of their outline

	DESCRIBED(ColorLabelScript, Component)
};
