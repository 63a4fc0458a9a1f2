#pragma once

#include "engine/Record.h"
#include "windows/UIWindowSgl.h"

class FollowButton;
class PersonCard;
struct EventArgs_PlayerInfoRefreshInfo;
struct PlayInfoData;

// A short profile of another player, with a button to follow him.
class UIGetFocusBoxScript : public Component {
public:
	void Open(const RecordRef<PlayInfoData> &data);

protected:
	void OnCreated() override;

private:
	void SetDisPlay(const RecordRef<PlayInfoData> &data);
	void HandleFocusRefreshEvent(const EventArgs_PlayerInfoRefreshInfo &event);
	void OnCloseClick();

	// Filled in by the template.
	Ref<PersonCard> mPerson;
	Ref<FollowButton> mFollow;

	RecordRef<PlayInfoData> mData;

	DESCRIBED(UIGetFocusBoxScript, Component)
};

class UIGetFocusBoxSgl : public UIWindowSgl<UIGetFocusBoxSgl, UIGetFocusBoxScript> {
public:
	static void Open(const RecordRef<PlayInfoData> &data);

	DESCRIBED(UIGetFocusBoxSgl, WindowOpener)
};
