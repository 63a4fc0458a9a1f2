#pragma once

#include "board/ActorAI.h"

// What EVENT_ELEMENT_BUY_FINISH and EVENT_WATCH_ADS_FINISH carry: the player has answered the window that a creature
// has opened, and which of the offered elements it is about.
struct EventArgs_Bubble_Menu_Finish {
	Ref<ActorAI> actor;
	bool bSuccess;
	int index;
};
