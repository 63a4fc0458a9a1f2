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
	// Starts the light, over the text that the label has now.
	void SetAmbilight();
	// Ends the light. The caller has to set the label's text again, which still has colour codes in it.
	void StopAmbilight();

protected:
	void OnCreated() override;
	void OnFrame() override;

private:
	void LightAnimation();

	// Filled in by the template.
	Ref<Label> mLabelShadow; // a label behind this one, with the same text
	std::vector<Ref<AlphaTween>> mTweenAlphaGlows;
	Color cStartColor, cEndColor; // of the letters: away from the light, and in it
	float fSpeed = 1;             // text widths a second
	float fWight = 0.5f;          // how far the light reaches, in text widths

	std::vector<std::string> mChars;
	float fCurrentAmbilightPos = 0;

	DESCRIBED(LabelAmbilightScript, Component)
};
