#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <string>
#include <vector>

class AlphaTween;
class Label;

// On the object of a label: a light runs over its letters again and again, with a spark here and there.
class LabelAmbilightScript : public Component {
public:
	// Begins with the text that the label has now.
	void SetAmbilight();
	// Ends the light. The label then needs its text anew.
	void StopAmbilight();

protected:
	void OnCreated() override;
	void OnFrame() override;

private:
	void LightAnimation();

	// Filled in by the template.
	Ref<Label> mLabelShadow; // the same text behind it
	std::vector<Ref<AlphaTween>> mTweenAlphaGlows;
	Color cStartColor, cEndColor; // away from the light, and in it
	float fSpeed = 1;             // text widths a second
	float fWight = 0.5f;          // how far the light reaches, in text widths

	std::vector<std::string> mChars;
	float fCurrentAmbilightPos = 0;

	DESCRIBED(LabelAmbilightScript, Component)
};
