#pragma once

#include "model/PlayerChat.h"
#include "windows/UIWindowSgl.h"

class InputField;
class QVBaseCellScript;
class QVGridScript;
class ScrollView;
class Sprite;
class UIChatItem;
class UITabList;
class Widget;
struct EventArgs_ChatAdd;

// The chat window. Its tabs are the player's team, news of the game, a room of players, and one other player.
// PlayerChat stores the lines; the window shows them, and new ones as they come.
class UIChat : public Component {
public:
	// `strUUID` is the player to talk to; it may be empty.
	void Open(const std::string &strUUID);
	void SetEnChatType(enChatTab enType);

protected:
	void OnCreated() override;

private:
	void HandleTabEvent(int index);
	void HandleChatAddEvent(const EventArgs_ChatAdd &said);
	bool IsHere(const EventArgs_ChatAdd &said) const;

	// Shows all lines of the open tab.
	void SetDisplay();
	void AddLine(const ChatItemData &line);
	void LayOutLines();
	void ShowRed();
	void HandleSystemSetCell(QVBaseCellScript &cell);
	void HandleSystemClick(QVBaseCellScript &cell);
	// Shows who invites the player to a room, and how many are there already. A tap accepts.
	void HandleFightTeamRoomInviteEvent() { ShowInvitations(); }
	void ShowInvitations();
	void HandleSetRoomInviteCell(QVBaseCellScript &cell);
	void HandleRoomInviteClick(QVBaseCellScript &cell);

	// Opens or closes the list of emoticons for the line that the player writes.
	void OpenChatExpression();
	void HandleSetCell(QVBaseCellScript &cell);
	void HandleCellClick(QVBaseCellScript &cell);

	void OnSubmitChatEvent(const std::string &);
	void OnSendChatInfoClick();
	void AddSelfChat(const std::string &text);
	void OnInvitationClick();
	void OnCloseEvent();

	// Filled in by the template.
	Ref<UITabList> mTabList;
	Ref<Object> mFightTeamChat; // the lines of a chat, and the input field
	Ref<Object> mSystemChat;
	Ref<QVGridScript> mSystemGrid;
	Ref<Object> mNoNews;
	Ref<ScrollView> mView;
	Ref<Widget> mChatItemContainer;
	Ref<Object> mChatItemPfb;
	Ref<Object> mChatExpressionObj;
	Ref<QVGridScript> mChatExpressionGrid;
	Ref<InputField> mInputText;
	Ref<Object> mChatRedObj;
	Ref<QVGridScript> mRoomInviteGrid;

	std::string mUUID; // the other player of a private chat
	enChatTab mEnChatTab = enChatTab_FightTeam;
	std::vector<Ref<UIChatItem>> mChatItems;  // the oldest first
	std::vector<ChatItemData> mChatItemDatas; // the game's news, the newest first
	double mChatSendTime = 0;                 // when the next line may be sent
	double mTeamSendTime = 0;                 // when the next invitation may be sent

	DESCRIBED(UIChat, Component)
};

class UIChatSgl : public UIWindowSgl<UIChatSgl, UIChat> {
public:
	static void Open(const std::string &strUUID = {});

	DESCRIBED(UIChatSgl, WindowOpener)
};
