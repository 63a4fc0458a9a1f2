#include "ui/SampleTipsSgl.h"

DESCRIBE(SampleTipsSgl)

void SampleTipsSgl::Open(const std::string &text, TipsType type, float seconds, const std::string &subtitle)
{
	if (Ref<SampleTipsScript> toast = UIWindowSgl::Open())
		toast->SetDisplay(text, seconds, type, subtitle);
}
