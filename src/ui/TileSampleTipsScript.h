#pragma once

#include "engine/Component.h"

#include <string>

class Label;
class UIRichText;
class Widget;

// A line over the board that disappears by itself, with pictures of elements in it. A new text does not make it stay
// longer, as players tap the board quickly.
class TileSampleTipsScript : public Component {
public:
	void SetDisplay(const std::string &text, float seconds, const std::string &subtitle);

private:
	void Finish();

	// Filled in by the template.
	Ref<UIRichText> mContext;
	Ref<Label> mSubtitle;
	Ref<Widget> mSpriteBg; // the frame, as large as the text needs

	DESCRIBED(TileSampleTipsScript, Component)
};
