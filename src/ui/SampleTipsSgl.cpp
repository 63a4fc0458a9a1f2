#include "ui/SampleTipsSgl.h"

#include "engine/Log.h"

void SampleTipsSgl::Open(const std::string &text, TipsType, float)
{
	LogInfo("the player does not see yet: " + text);
}
