#include "screens/home/FenroGDPRTipScript.h"

#include "screens/home/FenroStaytunedScript.h"

void FenroGDPRTipScript::Open()
{
	FenroStaytunedScript::OpenInsteadOf("the question about ads");
}
