#include "lobby/UIChat.h"

#include "config/LocManager.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/WidgetTouch.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyTexts.h"
#include "lobby/UIChatExpressionItem.h"
#include "lobby/UIChatItem.h"
#include "model/OwnPlayer.h"
#include "model/PlayerSystem.h"
#include "records/gs_team.h"
#include "ui/Links.h"
#include "ui/QVGridScript.h"
#include "ui/TypedText.h"
#include "ui/UIMessageAuthInput.h"
#include "ui/UITabList.h"
#include "windows/SampleTipsSgl.h"

#include <algorithm>

DESCRIBE(UIChat, mTabList, mFightTeamChat, mSystemChat, mSystemGrid, mNoNews, mView, mChatItemContainer, mChatItemPfb,
	mChatExpressionObj, mChatExpressionGrid, mInputText, mChatRedObj, mRoomInviteGrid, OpenChatExpression,
	OnSendChatInfoClick, OnInvitationClick, OnCloseEvent)
DESCRIBE(UIChatExpressionItem, mSpriteExpression)
DESCRIBE(UIChatSgl, Open)

namespace {
constexpr TypedText::Rule Line{.places = 100,
	.whenEmpty = lobbyText::KEY_FIGHTTEAM_CHATINPUTNONULL,
	.whenReserved = lobbyText::KEY_FIGHTTEAM_CHATINPUTSENSITIVE};
constexpr std::size_t MostLines = 50;
constexpr ChatExpressionItem expressions[] = {
	{":-)", "face_smile"}, {":-D", "face_laugh"}, {":-(", "face_sad"}, {"<3", "ico_fans"}};

void Say(int text)
{
	SampleTipsSgl::Open(TextOf(text));
}

// Lets the player do something only once in `seconds`. Returns true, and shows him `text`, when it is too early.
bool IsTooEarly(double &next, double seconds, int text)
{
	if (Time::Real() < next) {
		Say(text);
		return true;
	}
	next = Time::Real() + seconds;
	return false;
}

void TellChatRed()
{
	GlobalEventManager::GetInstance().SetEvent(EVENT_UI_CHAT_RED, EventArgs_ChatRed{false});
}

// Returns a player whose lines are unread, or else one who has written before. Returns an empty text when nobody has.
std::string WhoWaits()
{
	const auto &conversations = OwnSystem<PlayerChat>()->mFightFriendItemDic;
	const auto unread =
		std::ranges::find_if(conversations, [](const auto &conversation) { return !conversation.second.bIsRead; });
	const auto found = unread != conversations.end() ? unread : conversations.begin();
	return found != conversations.end() ? found->first : "";
}

// Asks the player whom to talk to, and then opens the chat: the window itself does not ask.
void AskWithWhom()
{
	const LocManager &texts = LocManager::GetInstance();
	UIMessageAuthInput::Open({.mTitle = texts.GetText(lobbyText::ChatWith),
								 .mContent = "mia",
								 .mLeftBtnDes = texts.GetText(enLanguage::KEY_CONFIRM),
								 .mRightBtnDes = texts.GetText(enLanguage::KEY_MESSAGEBOX_CANCEL),
								 .mTipIcon = "icon_search"},
		OnEventCallBack([](enClickType answer) {
			const std::string player = UIMessageAuthInput::GetOpen()->Text();
			UIMessageAuthInput::PopHidden();
			if (answer == enClickType::enType_YES)
				UIChatSgl::Open(player);
		}));
}

const LobbyDoor chatDoor(61506, [] { UIChatSgl::Open(); });
const LobbyDoor privateDoor(lobbyText::ChatWith, AskWithWhom);
}

void UIChatSgl::Open(const std::string &strUUID)
{
	if (Ref<UIChat> window = UIWindowSgl::Open())
		window->Open(strUUID);
}

void UIChat::OnCreated()
{
	GlobalEventManager::GetInstance()
		.SubscribeEvent(EVENT_UI_CHAT_ADD, Bind<&UIChat::HandleChatAddEvent>(this))
		.SubscribeEvent(EVENT_FIGHTTEAM_ROOM_INVITE, Bind<&UIChat::HandleFightTeamRoomInviteEvent>(this));
	mSystemGrid->onSetCell.Set(Bind<&UIChat::HandleSystemSetCell>(this));
	mSystemGrid->onCellClick.Set(Bind<&UIChat::HandleSystemClick>(this));
	mRoomInviteGrid->onSetCell.Set(Bind<&UIChat::HandleSetRoomInviteCell>(this));
	mRoomInviteGrid->onCellClick.Set(Bind<&UIChat::HandleRoomInviteClick>(this));
	mChatExpressionGrid->onSetCell.Set(Bind<&UIChat::HandleSetCell>(this));
	mChatExpressionGrid->onCellClick.Set(Bind<&UIChat::HandleCellClick>(this));
	mChatExpressionGrid->SetCount(int(std::size(expressions)));
	mInputText->onSubmitted.Add(Bind<&UIChat::OnSubmitChatEvent>(this));
	mTabList->onTabDelegate.Add(Bind<&UIChat::HandleTabEvent>(this));
	mTabList->SetTabListAndName({enChatTab_FightTeam, enChatTab_System, enChatTab_Room, enChatTab_Friend},
		{lobbyText::ChatTeam, lobbyText::ChatNews, lobbyText::ChatRoom, lobbyText::ChatPrivate});
}

void UIChat::Open(const std::string &strUUID)
{
	mUUID = strUUID;
	const Ref<PlayerChat> chat = OwnSystem<PlayerChat>();
	if (!mUUID.empty())
		mEnChatTab = enChatTab_Friend;
	else if (OwnProfile()->mFightTeamUUID.empty() || (!chat->bChatRed && chat->bSystemRed))
		mEnChatTab = enChatTab_System;
	SetEnChatType(mEnChatTab);
	TellChatRed();
}

void UIChat::SetEnChatType(enChatTab enType)
{
	mEnChatTab = enType;
	mTabList->SetDisplay(enType);
	SetDisplay();
}

// Opens a tab, unless there is nobody to talk to on it. The tab for a single player opens with one who has written.
void UIChat::HandleTabEvent(int index)
{
	if (index == enChatTab_Friend && mUUID.empty())
		mUUID = WhoWaits();
	const bool isAlone = index == enChatTab_FightTeam && OwnProfile()->mFightTeamUUID.empty();
	if (isAlone || (index == enChatTab_Friend && mUUID.empty())) {
		Say(isAlone ? lobbyText::KEY_RANK_NOMYTEAM : lobbyText::ChatNobody);
		return mTabList->SetDisplay(mEnChatTab);
	}
	SetEnChatType(enChatTab(index));
}

void UIChat::SetDisplay()
{
	const Ref<PlayerChat> chat = OwnSystem<PlayerChat>();
	const bool isNews = mEnChatTab == enChatTab_System;
	mSystemChat->SetActive(isNews);
	mFightTeamChat->SetActive(!isNews);
	mNoNews->SetActive(isNews && chat->mSystemItemData.empty());
	ShowInvitations();
	for (const Ref<UIChatItem> &line : mChatItems)
		DestroyNow(Ref<Object>(line->GetObject()));
	mChatItems.clear();
	if (isNews) {
		mChatItemDatas.assign(chat->mSystemItemData.rbegin(), chat->mSystemItemData.rend());
		mSystemGrid->SetCount(int(mChatItemDatas.size()));
		chat->bSystemRed = false;
		return ShowRed();
	}
	const std::vector<ChatItemData> *lines = mEnChatTab == enChatTab_FightTeam ? &chat->mFightChatItemData
											 : mEnChatTab == enChatTab_Room    ? &chat->mRoomChatItemData
																			   : chat->GetChatItemDataList(mUUID);
	if (lines)
		for (const ChatItemData &line : *lines)
			AddLine(line);
	LayOutLines();
	if (mEnChatTab != enChatTab_Room)
		chat->MarkRead(mEnChatTab, mUUID);
	ShowRed();
}

void UIChat::ShowRed()
{
	mChatRedObj->SetActive(OwnSystem<PlayerChat>()->bChatRed);
}

void UIChat::AddLine(const ChatItemData &line)
{
	const Ref<UIChatItem> item = AddChild(mChatItemContainer->GetObject(), mChatItemPfb)->Get<UIChatItem>();
	item->SetDisPlay(line);
	mChatItems.push_back(item);
}

// Places the lines, and scrolls to the last one.
void UIChat::LayOutLines()
{
	float y = 0;
	for (const Ref<UIChatItem> &line : mChatItems)
		y = line->SetY(y);
	mChatItemContainer->SetHeight(-y);
	mView->ResetPosition();
	const float hidden = -y - mView->GetObject().Get<Panel>()->Region().Height();
	if (hidden > 0)
		mView->SetPosition(mView->Position() + Vec2(0, hidden));
}

bool UIChat::IsHere(const EventArgs_ChatAdd &said) const
{
	const bool isOfOther = !said.data.isSelf && !said.data.isSysteMessage;
	return said.enChatChannelType == mEnChatTab &&
		   (mEnChatTab != enChatTab_Friend || !isOfOther || said.data.strUUID == mUUID);
}

void UIChat::HandleChatAddEvent(const EventArgs_ChatAdd &said)
{
	if (!IsHere(said))
		return ShowRed();
	if (mEnChatTab == enChatTab_System)
		return SetDisplay();
	if (mEnChatTab == enChatTab_Friend && said.data.isSysteMessage)
		OwnSystem<PlayerChat>()->AddOwnLine(mUUID, said.data); // a notice that the last line was not received
	if (mChatItems.size() >= MostLines) {
		DestroyNow(Ref<Object>(mChatItems.front()->GetObject()));
		mChatItems.erase(mChatItems.begin());
	}
	AddLine(said.data);
	LayOutLines();
	OwnSystem<PlayerChat>()->MarkRead(mEnChatTab, mUUID);
	ShowRed();
	if (mEnChatTab == enChatTab_FightTeam)
		TellChatRed();
}

void UIChat::HandleSystemSetCell(QVBaseCellScript &cell)
{
	static_cast<UISystemNoticeItem &>(cell).SetDisPlay(mChatItemDatas.at(cell.Index()), cell.Index());
}

void UIChat::HandleSystemClick(QVBaseCellScript &cell)
{
	if (const std::string link = mChatItemDatas.at(cell.Index()).strUrl; !link.empty())
		FollowLink(link);
}

void UIChat::ShowInvitations()
{
	const int count = int(OwnSystem<PlayerChat>()->mRoomInviteNoticeList.size());
	mRoomInviteGrid->GetObject().Parent()->SetActive(mEnChatTab == enChatTab_Room && count > 0);
	mRoomInviteGrid->SetCount(count);
}

void UIChat::HandleSetRoomInviteCell(QVBaseCellScript &cell)
{
	const GSProto::TeamRoomList &room = *OwnSystem<PlayerChat>()->mRoomInviteNoticeList.at(cell.Index());
	const std::string &text = TextOf(lobbyText::RoomInvitation);
	static_cast<UISystemNoticeItem &>(cell).SetDisPlay(
		{.strChatItemContext = Format(text, room.iSendName, room.iNowMember)}, cell.Index());
}

void UIChat::HandleRoomInviteClick(QVBaseCellScript &cell)
{
	const GSProto::TeamRoomList &room = *OwnSystem<PlayerChat>()->mRoomInviteNoticeList.at(cell.Index());
	PlayerSystem::SendAnswerInvitationRequest(room.iRoomID, room.strSendUserUUID, room.strRoomOwnerUUID);
}

void UIChat::OpenChatExpression()
{
	mChatExpressionObj->SetActive(!mChatExpressionObj->IsActive());
}

void UIChat::HandleSetCell(QVBaseCellScript &cell)
{
	static_cast<UIChatExpressionItem &>(cell).SetDisPlay(expressions[cell.Index()]);
}

void UIChatExpressionItem::SetDisPlay(const ChatExpressionItem &expression)
{
	mSpriteExpression->SetSprite(expression.mExpressionIcon);
}

void UIChat::HandleCellClick(QVBaseCellScript &cell)
{
	mInputText->SetText(mInputText->Text() + expressions[cell.Index()].mExpressionID);
	OpenChatExpression();
}

void UIChat::OnSubmitChatEvent(const std::string &)
{
	if (const int complaint = TypedText::Take(*mInputText, Line).complaint)
		Say(complaint);
}

void UIChat::OnSendChatInfoClick()
{
	const TypedText line = TypedText::Take(*mInputText, Line);
	if (line.text.empty() || IsTooEarly(mChatSendTime, 1, lobbyText::KEY_CHAT_SENDFAST))
		return;
	if (line.complaint)
		return Say(line.complaint);
	if (mEnChatTab != enChatTab_Friend)
		return Say(lobbyText::KEY_FUNC_NOOPEN); // there is no chat for teams and rooms yet
	PlayerSystem::SendChatRequest(mUUID, line.text);
	AddSelfChat(line.text);
	mInputText->SetText("");
}

void UIChat::AddSelfChat(const std::string &text)
{
	const ChatItemData line{
		.strChatItemContext = text, .HeadPortrait = OwnProfile()->mPortraitID, .iTime = DateTime::Now()};
	OwnSystem<PlayerChat>()->AddOwnLine(mUUID, line);
	GlobalEventManager::GetInstance().SetEvent(EVENT_UI_CHAT_ADD, EventArgs_ChatAdd{line, enChatTab_Friend});
}

void UIChat::OnInvitationClick()
{
	if (IsTooEarly(mTeamSendTime, 9, lobbyText::KEY_CHAT_INVITATION))
		return;
	WidgetTouch::AskAnew(); // or a double click would be answered with the complaint above
	Say(lobbyText::KEY_FIGHTTEAM_INVATATIONDES);
	PlayerSystem::SendFihgtTeamInviteRequest(enChatTab_FightTeam, lobbyText::KEY_CHATINVITATION_DES1);
}

void UIChat::OnCloseEvent()
{
	UIChatSgl::PopHidden();
}
