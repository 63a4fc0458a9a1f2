#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "net/NetZone.h"

class Label;
class Object;
class Sprite;

// A zone on the sign-in form: its name, how fast it answers, and whether it is the chosen one.
class QVZoneItem : public Component {
public:
	void SetDisplay(const NetZone &zone, bool isChosen);
	void SetFastState(bool isFastest);
	const NetZone &GetData() const { return mData; }
	void OnClicked() { onClickEvent(mData); }

	Handler<const NetZone &> onClickEvent;

private:
	void UpdateDisplay();

	// Filled in by the template.
	Ref<Label> mName;
	Ref<Label> mDelay;
	Ref<Sprite> mStatus; // the symbol for how fast it answers
	Ref<Object> mDes;    // the mark of the chosen one
	Ref<Object> mFastObj;

	NetZone mData;

	DESCRIBED(QVZoneItem, Component)
};
