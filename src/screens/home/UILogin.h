#pragma once

#include "core/QVMonoSignleton.h"

// The screen over the home map. It is there while the home map is open.
class UILogin : public QVMonoSignleton<UILogin> {
public:
	// Experience has come in: perhaps a new level. So far nobody sees.
	void CheckNewLevel() {}
	void SetActivityState(bool) {}
	void SetGiftNewPlayerState() {}

	DESCRIBED(UILogin, Component)
};
