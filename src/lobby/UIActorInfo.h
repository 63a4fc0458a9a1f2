#pragma once

#include "engine/Component.h"
#include "model/PlayInfoData.h"

class Label;
class PersonCard;

// The player's card in the lobby. Every ten seconds it asks the server whether any red dots are due.
class UIActorInfo : public Component {
public:
	void SetDisplay(const HomeActorInfo &info);
	void SetDisplayNickName(); // the name and portrait that this device remembers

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
