#include "ui/UINetTipsSgl.h"

#include "engine/Log.h"

void UINetTipsSgl::Show(bool)
{
	LogInfo("the player sees nothing of the waiting yet");
}
