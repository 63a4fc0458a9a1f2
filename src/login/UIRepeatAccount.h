#pragma once

#include "engine/Component.h"
#include "windows/UIWindowSgl.h"

class Label;
class Sprite;
enum class enClickType;

namespace GSProto {
struct AccountSegment;
}

// The sign-in that the player wants to bind has a garden already: which of the two goes on?
class UIRepeatAccount : public Component {
public:
	// `data` tells how far the other garden is.
	void Open(const GSProto::AccountSegment &data);
	void SetDiplay();

	void OnDropBtnEvent();    // bind nothing
	void OnSaveNewBtnEvent(); // go on with the garden of this device
	void OnSaveOldBtnEvent(); // go on with the other one
	void OnBackEvent();

private:
	static void SendBindAccountReq(bool bUseCurrentData);
	static void HandleSendBindAccountReqEvent(bool bUseCurrentData, enClickType type);

	// Filled in by the template.
	Ref<Label> mTitle, mTitleDes;
	Ref<Label> mDropBtnLabel, mSaveNewBtnLabel, mSaveOldBtnLabel;
	Ref<Label> mLeftTitle, mRightTitle;
	// Ranks of the player and of the team: on the left those of the other garden, on the right those of this one.
	Ref<Sprite> mDuanWei_0, mTeamDuanWei_0, mDuanWei_1, mTeamDuanWei_1;
	Ref<Label> mDuanWei_Label_0, mTeamDuanWei_Label_0, mDuanWei_Label_1, mTeamDuanWei_Label_1;

	DESCRIBED(UIRepeatAccount, Component)
};

class UIRepeatAccountSgl : public UIWindowSgl<UIRepeatAccountSgl, UIRepeatAccount> {
public:
	static void Open(const GSProto::AccountSegment &data);

	DESCRIBED(UIRepeatAccountSgl, WindowOpener)
};
