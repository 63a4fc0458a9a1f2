#include "ui/UICommonGoldAnimationSgl.h"

DESCRIBE(UICommonGoldAnimationSgl)

void UICommonGoldAnimationSgl::Open(const GoldFlight &flight)
{
	if (flight.iGoldNum > 0)
		if (Ref<UICommonGoldAnimationScript> window = UIWindowSgl::Open())
			window->Open(flight);
}
