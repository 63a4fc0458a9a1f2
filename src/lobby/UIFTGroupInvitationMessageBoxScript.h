#pragma once

#include "ui/ChoiceBoxScript.h"
#include "windows/UIWindowSgl.h"

class PersonCard;

// An invitation to a team: shows who invites the player, and how good the team is.
class UIFTGroupInvitationMessageBoxScript : public ChoiceBoxScript {
protected:
	void ShowBody(const MessageBoxData &data) override;

private:
	// Filled in by the template.
	Ref<PersonCard> mPerson;
	Ref<Label> mLabelDes;

	DESCRIBED(UIFTGroupInvitationMessageBoxScript, ChoiceBoxScript)
};

// The callback receives the answer, and must close the box with PopHidden.
class UIFTGroupInvitationMessageBoxSgl
	: public UIWindowSgl<UIFTGroupInvitationMessageBoxSgl, UIFTGroupInvitationMessageBoxScript> {
public:
	static void Open(const MessageBoxData &data, OnEventCallBack callback);

	DESCRIBED(UIFTGroupInvitationMessageBoxSgl, WindowOpener)
};
