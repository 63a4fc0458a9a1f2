#pragma once

#include "core/QVMonoSignleton.h"

// Leads a new player through the game, one tutorial after the other.
class GuideManager : public QVMonoSignleton<GuideManager> {
public:
	// Begins the tutorial that is due; so far there is none.
	void CheckGuide() {}
	// Whether the player has come so far that a feature is open, or a tutorial done.
	static bool isFunctionOpen(int id);

	DESCRIBED(GuideManager, Component)
};
