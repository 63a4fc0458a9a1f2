#pragma once

#include "model/PlayerChat.h"
#include "ui/QVBaseCellScript.h"

class Label;
class Sprite;
class UIHeadPortrait;

// One line of a chat: the player's own on the right, that of others on the left, and what the game says over the full
// width.
class UIChatItem : public Component {
public:
	void SetDisPlay(const ChatItemData &line);
	float GetHeight() const;
	// Returns where the next line begins.
	float SetY(float y);

private:
	// A bubble with its writer.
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

// News of the game in their own list. A click follows the link that one may have.
class UISystemNoticeItem : public QVBaseCellScript {
public:
	void SetDisPlay(const ChatItemData &line, int iIndex);

private:
	// Filled in by the template.
	Ref<Label> mLabelContext;
	Ref<Sprite> mSpriteBg;

	DESCRIBED(UISystemNoticeItem, QVBaseCellScript)
};
