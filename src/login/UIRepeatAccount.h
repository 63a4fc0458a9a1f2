#pragma once

#include "engine/Component.h"
#include "windows/UIWindowSgl.h"

class Label;
class Sprite;
enum class enClickType;

namespace GSProto {
struct AccountSegment;
}

// Asks which of two gardens to keep, when the account that the player wants to link has a garden already.
class UIRepeatAccount : public Component {
public:
	// `data` is the progress of the other garden.
	void Open(const GSProto::AccountSegment &data);
	void SetDiplay();

	void OnDropBtnEvent();    // links nothing
	void OnSaveNewBtnEvent(); // keeps the garden of this device
	void OnSaveOldBtnEvent(); // keeps the other garden
	void OnBackEvent();

private:
	static void SendBindAccountReq(bool bUseCurrentData);
	static void HandleSendBindAccountReqEvent(bool bUseCurrentData, enClickType type);

	// Filled in by the template.
	Ref<Label> mTitle, mTitleDes;
	Ref<Label> mDropBtnLabel, mSaveNewBtnLabel, mSaveOldBtnLabel;
	Ref<Label> mLeftTitle, mRightTitle;
	// The ranks of the player and of his team: on the left for the other garden, on the right for this one.
	Ref<Sprite> mDuanWei_0, mTeamDuanWei_0, mDuanWei_1, mTeamDuanWei_1;
	Ref<Label> mDuanWei_Label_0, mTeamDuanWei_Label_0, mDuanWei_Label_1, mTeamDuanWei_Label_1;

	DESCRIBED(UIRepeatAccount, Component)
};

class UIRepeatAccountSgl : public UIWindowSgl<UIRepeatAccountSgl, UIRepeatAccount> {
public:
	static void Open(const GSProto::AccountSegment &data);

	DESCRIBED(UIRepeatAccountSgl, WindowOpener)
};
