#pragma once

#include "engine/Handler.h"

// What the tutorials and the stories put over the screens: fingers, tips, and people who talk.
class GuidePanelScript {
public:
	// People talk, a row of the table "GuideDialog". The end comes at once, for they cannot be shown yet.
	static void PlayRoleDialog(int iDialogID, const Handler<> &finishEvent);
	// What the finger points at has changed.
	static void OnClearCurrentGuideObj();
};
