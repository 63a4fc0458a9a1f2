#include "lobby/UIChatItem.h"

#include "config/FightTeamFactory.h"
#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/FightTeamSystem.h"
#include "model/OwnPlayer.h"
#include "records/gs_team.h"
#include "ui/Links.h"
#include "ui/UIHeadPortrait.h"

#include <algorithm>

DESCRIBE(UIChatItem, mLabelTime, mLeftChatItemObj, mRightChatItemObj, mLeftLabelText, mRightLabelText,
	mLeftHeadPortrait, mRightHeadPortrait, mLeftName, mLeftDuty, mRightDuty, mSystemMessageObj, mSpriteSystem,
	mLabelSystemDuty, mLabelSystemName, mLabelSystemText, OnLinkClick)
DESCRIBE(UISystemNoticeItem, mLabelContext, mSpriteBg)

namespace {
constexpr std::string_view Important = "System_"; // marks lines that the server wants to stand out
constexpr float LongestLine = 460;

// Adds the writer's position and portrait from the team's list of members, when the line has no portrait.
void CompleteFromTeam(ChatItemData &line)
{
	const Ref<FightTeamSystem> team = OwnSystem<FightTeamSystem>();
	const std::string writer = line.isSelf ? OwnProfile()->mUUID : line.strUUID;
	if (line.HeadPortrait != 0 || !team)
		return;
	const auto member = std::ranges::find(team->mTeamMember, writer, [](const auto &each) { return each->strUUID; });
	if (member == team->mTeamMember.end())
		return;
	line.memberRight = (*member)->iMemberRight;
	line.HeadPortrait = (*member)->iHeadID;
}

void SetWrapped(Label &label, const std::string &text)
{
	label.SetSize({0, 0});
	label.SetText(text);
	if (label.Width() > LongestLine)
		label.SetSize({LongestLine, 0});
}
}

void UIChatItem::SetDisPlay(const ChatItemData &line)
{
	mChatItemData = line;
	CompleteFromTeam(mChatItemData);
	const std::string time = line.iTime.ToText(); // "2026-05-31 09:30:00"
	mLabelTime->SetText(time.substr(time.find(' ') + 1, 5));
	const bool isOwn = line.isSelf;
	mSystemMessageObj->SetActive(line.isSysteMessage);
	mLeftChatItemObj->SetActive(!line.isSysteMessage && !isOwn);
	mRightChatItemObj->SetActive(!line.isSysteMessage && isOwn);
	mLeftName->SetText(line.strName);
	if (line.isSysteMessage)
		ShowStrip();
	else if (isOwn)
		ShowBubble({mRightChatItemObj, mRightLabelText, mRightHeadPortrait, mRightDuty});
	else
		ShowBubble({mLeftChatItemObj, mLeftLabelText, mLeftHeadPortrait, mLeftDuty});
}

void UIChatItem::ShowBubble(const Side &side)
{
	SetWrapped(*side.text, mChatItemData.strChatItemContext);
	side.head->ShowHead(mChatItemData.HeadPortrait);
	side.duty->SetText(FightTeamFactory::GetJobNameByType(mChatItemData.memberRight));
	Widget::FollowAnchors(*side.bubble);
}

void UIChatItem::ShowStrip()
{
	std::string text = mChatItemData.strChatItemContext;
	const bool isImportant = text.find(Important) != text.npos;
	for (std::size_t mark; (mark = text.find(Important)) != text.npos;)
		text.erase(mark, Important.size());
	mSpriteSystem->SetSprite(isImportant ? "bg_chat_3" : "bg_chat_4");
	constexpr float BehindName = 126;
	mLabelSystemText->GetObject().Parent()->SetLocalPosition({mChatItemData.strName.empty() ? 0 : BehindName, 0, 0});
	mLabelSystemText->SetText(text);
	mLabelSystemDuty->SetText(FightTeamFactory::GetJobNameByType(mChatItemData.memberRight));
	mLabelSystemName->SetText(mChatItemData.strName);
}

float UIChatItem::GetHeight() const
{
	constexpr float around = 64, strip = 84; // the height of a bubble without its text, and that of a strip
	if (mChatItemData.isSysteMessage)
		return strip;
	return (mChatItemData.isSelf ? mRightLabelText : mLeftLabelText)->Height() + around;
}

float UIChatItem::SetY(float y)
{
	const Vec3 place = GetObject().LocalPosition();
	GetObject().SetLocalPosition({place.x, y, place.z});
	return y - GetHeight();
}

void UIChatItem::OnLinkClick()
{
	if (!mChatItemData.strUrl.empty())
		FollowLink(mChatItemData.strUrl);
}

void UISystemNoticeItem::SetDisPlay(const ChatItemData &line, int iIndex)
{
	mLabelContext->SetText(line.strChatItemContext);
	mSpriteBg->SetSprite(iIndex % 2 ? "diban_liaotian4" : "diban_liaotian3");
}
