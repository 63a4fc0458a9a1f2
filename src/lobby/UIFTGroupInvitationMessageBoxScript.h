#pragma once

#include "ui/ChoiceBoxScript.h"
#include "windows/UIWindowSgl.h"

class PersonCard;

// Somebody invites the player to a team: who it is, and how good the team.
class UIFTGroupInvitationMessageBoxScript : public ChoiceBoxScript {
protected:
	void ShowBody(const MessageBoxData &data) override;

private:
	// Filled in by the template.
	Ref<PersonCard> mPerson;
	Ref<Label> mLabelDes;

	DESCRIBED(UIFTGroupInvitationMessageBoxScript, ChoiceBoxScript)
};

// The callback gets the answer and closes the box with PopHidden.
class UIFTGroupInvitationMessageBoxSgl
	: public UIWindowSgl<UIFTGroupInvitationMessageBoxSgl, UIFTGroupInvitationMessageBoxScript> {
public:
	static void Open(const MessageBoxData &data, OnEventCallBack callback);

	DESCRIBED(UIFTGroupInvitationMessageBoxSgl, WindowOpener)
};
