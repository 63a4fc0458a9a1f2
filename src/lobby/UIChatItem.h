#pragma once

#include "model/PlayerChat.h"
#include "ui/QVBaseCellScript.h"

class Label;
class Sprite;
class UIHeadPortrait;

// One line of a chat: the player's own lines on the right, those of other players on the left, and messages of the game
// over the full width.
class UIChatItem : public Component {
public:
	void SetDisPlay(const ChatItemData &line);
	float GetHeight() const;
	// Places the line at this height, and returns where the next one begins.
	float SetY(float y);

private:
	// The parts of a speech bubble and its writer.
	struct Side {
		Ref<Object> bubble;
		Ref<Label> text;
		Ref<UIHeadPortrait> head;
		Ref<Label> duty;
	};
	void ShowBubble(const Side &side);
	void ShowStrip();
	void OnLinkClick();

	// Filled in by the template.
	Ref<Label> mLabelTime;
	Ref<Object> mLeftChatItemObj, mRightChatItemObj;
	Ref<Label> mLeftLabelText, mRightLabelText;
	Ref<UIHeadPortrait> mLeftHeadPortrait, mRightHeadPortrait;
	Ref<Label> mLeftName, mLeftDuty, mRightDuty;
	Ref<Object> mSystemMessageObj;
	Ref<Sprite> mSpriteSystem;
	Ref<Label> mLabelSystemDuty, mLabelSystemName, mLabelSystemText;

	ChatItemData mChatItemData;

	DESCRIBED(UIChatItem, Component)
};

// A line in the list of the game's news, or of the invitations. UIChat handles the clicks.
class UISystemNoticeItem : public QVBaseCellScript {
public:
	void SetDisPlay(const ChatItemData &line, int iIndex);

private:
	// Filled in by the template.
	Ref<Label> mLabelContext;
	Ref<Sprite> mSpriteBg;

	DESCRIBED(UISystemNoticeItem, QVBaseCellScript)
};
