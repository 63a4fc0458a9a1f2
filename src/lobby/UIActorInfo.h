#pragma once

#include "engine/Component.h"
#include "model/PlayInfoData.h"

class Label;
class PersonCard;

// The player at the head of the lobby. While it is there, it asks every ten seconds what is new.
class UIActorInfo : public Component {
public:
	void SetDisplay(const HomeActorInfo &info);
	void SetDisplayNickName(); // only what this device remembers

protected:
	void OnCreated() override;

private:
	void ShowOwn();
	void CheckNoticeRed();

	// Filled in by the template.
	Ref<PersonCard> mPerson;
	Ref<Label> mLabelLevel;

	DESCRIBED(UIActorInfo, Component)
};
