#pragma once

#include "engine/Component.h"
#include "engine/Record.h"
#include "model/PlayInfoData.h"

class Label;
class Sprite;
struct EventArgs_PlayerInfoRefreshInfo;
enum class enClickType;

// A button that follows another player, or stops following him. It changes when the server has answered.
class FollowButton : public Component {
public:
	void Show(const RecordRef<PlayInfoData> &player);

protected:
	void OnCreated() override;

private:
	void OnFocusClick();
	void HandleCancelFocus(enClickType type);
	void HandleFocusRefreshEvent();
	void HandlePlayerInfoRefreshEvent(const EventArgs_PlayerInfoRefreshInfo &event);

	// Filled in by the template.
	Ref<Sprite> mSpriteFocusBtn;
	Ref<Label> mLabelFocus;
	bool mAsksFirst = true; // whether to ask the player before he stops following

	RecordRef<PlayInfoData> mPlayer;

	DESCRIBED(FollowButton, Component)
};
