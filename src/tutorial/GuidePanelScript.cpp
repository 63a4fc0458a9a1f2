#include "tutorial/GuidePanelScript.h"

#include "engine/Log.h"

void GuidePanelScript::PlayRoleDialog(int iDialogID, const Handler<> &finishEvent)
{
	LogInfo("not built yet: the people of dialogue " + std::to_string(iDialogID));
	finishEvent();
}
