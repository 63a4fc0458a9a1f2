#pragma once

#include "engine/Component.h"

#include <string_view>

class AlphaTween;

// A hand that shows again and again how a card is carried from one place to another: it comes down, takes the card,
// carries it over, and lets go. Its parts are the objects "Finger", "Border" (the card's frame) and "Shadow".
class UIFingerAnimation : public Component {
public:
	void SetStartAndTarget(Ref<Object> start, Ref<Object> target);
	void OnTestClick() { MoveCardToTarget(); }

protected:
	void OnStart() override;

private:
	void MoveCardToTarget();  // the hand comes down
	void MoveCardToTarget2(); // takes the card
	void MoveCardToTarget3(); // carries the card
	void MoveCardToTarget4(); // lets go

	Ref<Object> mFingerObj, mBorderObj, mShadowObj;
	Ref<Object> mTargetObj, mStartObj; // filled in by the template, or set later

	DESCRIBED(UIFingerAnimation, Component)
};
