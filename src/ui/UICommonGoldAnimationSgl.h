#pragma once

#include "ui/UICommonGoldAnimationScript.h"
#include "windows/UIWindowSgl.h"

// Makes icons fly from where something was gained to its counter:
//
//     UICommonGoldAnimationSgl::Open({.iGoldNum = 25, .start = place, .target = counter->Position(),
//         .oneGoldFinish = Bind<&UILogin::HandleGoldAnimationOnceFinish>(this), .tra = counter});
class UICommonGoldAnimationSgl : public UIWindowSgl<UICommonGoldAnimationSgl, UICommonGoldAnimationScript> {
public:
	static void Open(const GoldFlight &flight);

	DESCRIBED(UICommonGoldAnimationSgl, WindowOpener)
};
