#pragma once

#include "engine/Component.h"
#include "ui/MessageBoxData.h"

// A button over a house in which workers sleep: for diamonds all of them wake, for a video the strongest.
class SpeedUpOperation : public Component {
protected:
	void OnFrame() override;

private:
	void OnClick();
	void HandleSpeedUpCallBack(enClickType type);
	void Pay();
	void WatchAd();
	void ListenToAd(bool isListening);
	void HandleAdWatchedEvent();
	void HandleAdClosedEvent() { ListenToAd(false); }
	int Price() const; // in diamonds, for each minute that has begun
	Object &House() const;
	static void CloseBoxes();

	bool isAdOperation = false;
	int mAskedPrice = 0; // the player pays no more than this, even if more workers sleep now

	DESCRIBED(SpeedUpOperation, Component)
};
