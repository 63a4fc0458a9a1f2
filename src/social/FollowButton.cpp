#include "social/FollowButton.h"

#include "config/LocManager.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/WidgetTouch.h"
#include "model/PlayerEvents.h"
#include "model/PlayerSystem.h"
#include "social/PeopleTexts.h"
#include "ui/ButtonColor.h"
#include "ui/UIMessageBoxSgl.h"

DESCRIBE(FollowButton, mSpriteFocusBtn, mLabelFocus, mAsksFirst, OnFocusClick)

void FollowButton::OnCreated()
{
	GlobalEventManager::GetInstance()
		.SubscribeEvent(EVENT_GLOBAL_CMD_FOCUSREFRESH, Bind<&FollowButton::HandleFocusRefreshEvent>(this))
		.SubscribeEvent(EVENT_GLOBAL_CMD_PLAYERINFOREFRESH, Bind<&FollowButton::HandlePlayerInfoRefreshEvent>(this));
}

void FollowButton::Show(const RecordRef<PlayInfoData> &player)
{
	mPlayer = player;
	SetButtonColor(*mSpriteFocusBtn, *mLabelFocus, player->mIsFocus ? ButtonColor::Honey : ButtonColor::Green);
	mLabelFocus->SetText(
		TextOf(player->mIsFocus ? peopleText::KEY_PLAYERINFO_FOCUSBTNDES : peopleText::KEY_PLAYERINFO_NEEDFOCUSBTNDES));
}

void FollowButton::OnFocusClick()
{
	if (!mPlayer)
		return;
	WidgetTouch::AskAnew(); // a double click must not undo the change
	if (!mPlayer->mIsFocus || !mAsksFirst)
		return PlayerSystem::SendFollowRequest(mPlayer->mUUID, !mPlayer->mIsFocus);
	const LocManager &texts = LocManager::GetInstance();
	UIMessageBoxSgl::Open({.mTitle = texts.GetText(peopleText::KEY_MESSAGEBOX_NOTICE),
							  .mContent = texts.GetText(peopleText::KEY_MESSAGEBOX_CANCELFOCUSDES),
							  .mLeftBtnDes = texts.GetText(enLanguage::KEY_MESSAGEBOX_CANCEL),
							  .mRightBtnDes = texts.GetText(enLanguage::KEY_CONFIRM),
							  .mHarm = enMessageBoxHarm::Right},
		Bind<&FollowButton::HandleCancelFocus>(this));
}

void FollowButton::HandleCancelFocus(enClickType type)
{
	if (type == enClickType::enType_YES)
		PlayerSystem::SendFollowRequest(mPlayer->mUUID, false);
	UIMessageBoxSgl::PopHidden();
}

// Called when the server has answered. Requests the player's profile, which says whether he is followed now.
void FollowButton::HandleFocusRefreshEvent()
{
	if (mPlayer)
		PlayerSystem::SendQueryPlayerInfoRequest(mPlayer->mUUID);
}

void FollowButton::HandlePlayerInfoRefreshEvent(const EventArgs_PlayerInfoRefreshInfo &event)
{
	if (mPlayer && event.IsAbout(mPlayer->mUUID) && event.isSuccess == 0)
		Show(event.mPlayerInfo);
}
