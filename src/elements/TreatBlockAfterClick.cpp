#include "elements/TreatBlockAfterClick.h"

#include "screens/home/FenroStaytunedScript.h"

DESCRIBE(TreatBlockAfterClick)

bool TreatBlockAfterClick::OnClickTrigger()
{
	FenroStaytunedScript::OpenInsteadOf("healing the land");
	return false;
}
