#include "tutorial/GuidePanelScript.h"

#include "engine/Log.h"

void GuidePanelScript::PlayRoleDialog(int iDialogID, const Handler<> &finishEvent)
{
	LogInfo("not built yet: the people of dialogue " + std::to_string(iDialogID));
	finishEvent();
}

void GuidePanelScript::OnClearCurrentGuideObj()
{
	LogInfo("not built yet: the finger of the tutorials, which would look for its place anew");
}
