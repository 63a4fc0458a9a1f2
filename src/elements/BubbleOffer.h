#pragma once

#include "board/ActorAI.h"

// What EVENT_ELEMENT_BUY_FINISH and EVENT_WATCH_ADS_FINISH carry: the creature that has opened a window with an offer,
// whether the player has accepted it, and which of the offered elements he gets.
struct EventArgs_Bubble_Menu_Finish {
	Ref<ActorAI> actor;
	bool bSuccess;
	int index;
};
