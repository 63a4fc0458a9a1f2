#include "screens/home/FenroCommonPrivacyPolicyMessageBoxScript.h"

#include "screens/home/FenroStaytunedScript.h"

void FenroCommonPrivacyPolicyMessageBoxScript::Open()
{
	FenroStaytunedScript::OpenInsteadOf("the privacy window");
}
