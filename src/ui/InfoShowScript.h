#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <string>

class Label;
class Widget;

// A note beside something on the screen: what a reward is, what an element does. A touch anywhere closes it, or its
// time.
class InfoShowScript : public Component {
public:
	void Open(const std::string &strContext, Vec3 vPos, float fTime);
	void OnCloseClick();

private:
	void MoveBeside(Vec3 place);

	// Filled in by the template.
	Ref<Label> mLabelContext;
	Ref<Widget> mBg;
	Ref<Object> mRootObj;  // the middle of the upper edge
	Ref<Object> mCloseObj; // the whole screen, to be touched

	DESCRIBED(InfoShowScript, Component)
};
