#pragma once

#include "engine/Component.h"
#include "model/PlayInfoData.h"

class Label;
class PersonCard;

// The player's card at the top of the lobby. While it shows, it asks the server every ten seconds for news.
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
