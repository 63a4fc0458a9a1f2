#pragma once

#include "windows/FenroUI.h"

// What a new player sees first: the clouds part over the shore, and an aeroplane lands. Meanwhile nothing can be
// touched but the button that skips it, and the home screen is empty; the tutorials show its parts later. However the
// scene ends, the player can touch everything again.
class FenroGameOpenScript : public FenroUI {
public:
	static void Open();
	// True until the aeroplane has landed.
	static bool IsPlaying();

	void OnSkipClick() { OnCloseAnimation(); }
	void OnCloseAnimation() override;

protected:
	void OnDestroyed() override;

private:
	inline static Ref<Object> instance;

	DESCRIBED(FenroGameOpenScript, FenroUI)
};
