#pragma once

#include "windows/FenroUI.h"

// What a new player sees first: the clouds part over the shore, and an aeroplane lands. Nothing can be touched
// meanwhile but the button that skips it, and the home screen is bare; the tutorials show its parts later. However it
// ends, touches come back.
class FenroGameOpenScript : public FenroUI {
public:
	static void Open();
	// Until the aeroplane has landed.
	static bool IsPlaying();

	void OnSkipClick() { OnCloseAnimation(); }
	void OnCloseAnimation() override;

protected:
	void OnDestroyed() override;

private:
	inline static Ref<Object> instance;

	DESCRIBED(FenroGameOpenScript, FenroUI)
};
