#include "lobby/LobbyTest.h"

#include "core/LocalConstKey.h"
#include "engine/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Picture.h"
#include "lobby/UIPassworldInput.h"
#include "lobby/guide/UITeamGuide.h"
#include "login/StartDocument.h"
#include "model/PlayerChat.h"
#include "net/PBNetworkWrapper.h"
#include "records/gs_message.h"
#include "records/gs_progress.h"
#include "records/gs_shared.h"
#include "records/gs_social.h"
#include "records/gs_team.h"
#include "server/Request.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

class LobbyWindows : public LobbyTest {
protected:
	std::vector<std::string> Texts(const std::string &cells, const std::string &label)
	{
		std::vector<std::string> texts;
		for (const Ref<Object> &cell : player.Find(cells).Children())
			if (const Ref<Object> shown = cell->Find(label); shown && shown->IsActiveInHierarchy())
				texts.push_back(shown->GetBelow<Label>(true)->Text());
		return texts;
	}
	// Sends the player a line of another player.
	void Hear(const std::string &id, const std::string &line)
	{
		GSProto::SCMessage message{.iCmd = GSProto::CMD_CHAT};
		message.scChat =
			GSProto::CMD_CHAT_SC{.strContent = line, .strSendUserUUID = id, .iSendHeadID = 3, .iSendName = "Ben <603>"};
		server->Push(message);
		player.Pass(0.2f);
	}
	void Write(const std::string &line)
	{
		player.Click("Chat/Root/Frame/Page/Lines/Input");
		player.Type(line);
		player.Click("Chat/Root/Frame/Page/Lines/Send");
		player.Pass(0.3f);
	}
	void Close(const std::string &window)
	{
		player.Click(window + "/Root/Frame/Close");
		player.Pass(0.3f);
		EXPECT_FALSE(player.Sees(window));
	}

	const std::string lines = "Chat/Root/Frame/Page/Lines/View/Container";
};

TEST_F(LobbyWindows, TheDoorsSpeakTheLanguageThatIsChosen)
{
	const std::string door = "UIRoot/Lobby/Doors/Container/Cell",
					  room = "UIRoot/Lobby/Beside/Rooms/Container/Room/Type";
	const std::string nameOfDoor = player.Read(door), nameOfGame = player.Read(room);
	LocManager::SetLanguage(enLocalization::KEY_CN);
	EXPECT_NE(player.Read(door), nameOfDoor);
	EXPECT_NE(player.Read(room), nameOfGame);
	Save("lobby_cn");
}

TEST_F(LobbyWindows, RankingsLeadToProfiles)
{
	Save("lobby");
	OpenDoor(61504);
	const std::string frame = "RankingList/Root/Frame/";
	const auto &rows = player.Find(frame + "Page/List").Get<QVGridScript>()->Cells();
	ASSERT_EQ(rows.size(), 5u);
	EXPECT_EQ(player.Read(frame + "Own"), "Your place: 5");
	Save("ranking");
	player.Click(frame + "Tabs/Ranks");
	Save("ranking_ranks");
	player.Click(frame + "Tabs/Teams");
	player.Pass(0.6f);
	EXPECT_EQ(rows[0]->GetObject().Find("Team/Name")->Get<Label>()->Text(), "Bumblebees");
	EXPECT_EQ(rows[0]->GetObject().Find("Team/Flag")->Get<Picture>()->GetTexture().Name(), "flag_bees");
	EXPECT_EQ(player.Read(frame + "Own"), "You are in no team.");
	Save("ranking_teams");
	player.Click(frame + "Tabs/Followers");
	player.Pass(1);
	rows[0]->TouchClicked();
	player.Pass(0.5f);
	EXPECT_EQ(player.Read("PlayerInfo/Root/Frame/Page/Profile/Person/LabelName"), "Lin");
	Close("PlayerInfo");
	EXPECT_TRUE(player.Sees("RankingList"));
}

TEST_F(LobbyWindows, ChatsKeepTheirLines)
{
	OpenDoor(61506);
	EXPECT_TRUE(player.Sees("Chat/Root/Frame/Page/News"));
	player.Click("Chat/Root/Frame/Tabs/Private");
	player.Pass(0.3f);
	EXPECT_TRUE(player.Sees("SampleTips")) << "with whom?";
	Hear("abcd1234", "Hello [ff0000]you[-]");
	player.Click("Chat/Root/Frame/Tabs/Private");
	EXPECT_THAT(Texts(lines, "Left/Text"), ElementsAre("Hello [ff0000]you[-]")) << "who has written can be answered";
	Close("Chat");

	OpenDoor(61507);
	player.Find("MessageAuthorizationBox/Root/Frame/Input").Get<InputField>()->SetText("abcd1234");
	player.Click("MessageAuthorizationBox/Root/Frame/Left");
	player.Pass(0.3f);
	EXPECT_THAT(Texts(lines, "Left/Text"), ElementsAre("Hello [ff0000]you[-]"));
	Write("Hi!");
	EXPECT_THAT(Texts(lines, "Right/Text"), ElementsAre("Hi!"));
	EXPECT_THAT(Texts(lines, "Strip/Words"), ElementsAre("This player is away, and has not heard you."));
	Hear("someone", "Not for here");
	Hear("abcd1234", "A long line that does not fit beside a portrait goes on below, and pushes all others up.");
	EXPECT_EQ(Texts(lines, "Left/Text").size(), 2u);
	Save("chat");

	player.Click("Chat/Root/Frame/Tabs/News");
	player.Click("Chat/Root/Frame/Tabs/Private");
	player.Pass(0.2f);
	EXPECT_EQ(Texts(lines, "Left/Text").size(), 2u) << "neither doubled nor gone";
	EXPECT_THAT(Texts(lines, "Right/Text"), ElementsAre("Hi!"));
	EXPECT_EQ(Texts(lines, "Strip/Words").size(), 1u) << "nor heard meanwhile";
	player.Click("Chat/Root/Frame/Tabs/Room");
	player.Pass(1);
	Write("Anybody?");
	EXPECT_EQ(player.Read("Chat/Root/Frame/Page/Lines/Input/Label"), "Anybody?") << "nobody hears it yet";
}

TEST_F(LobbyWindows, AChatTakesOneLineASecond)
{
	Hear("abcd1234", "Hello");
	OpenDoor(61506);
	player.Click("Chat/Root/Frame/Tabs/Private");
	Write("One");
	Write("Two");
	EXPECT_THAT(Texts(lines, "Right/Text"), ElementsAre("One"));
	player.Pass(1);
	player.Click("Chat/Root/Frame/Page/Lines/Send");
	EXPECT_THAT(Texts(lines, "Right/Text"), ElementsAre("One", "Two")) << "it was still there";
}

TEST_F(LobbyWindows, ChatsTellNewsOfPlayersRanksAndTheTeam)
{
	OwnProfile()->mFightTeamUUID = "team-bees";
	for (int kind : {1, 2, 3, 4}) {
		GSProto::SCMessage news{.iCmd = GSProto::CMD_SYSTEMMESSAGE_NOTICE};
		news.scSystemMessage = GSProto::CMD_SYSTEMMESSAGE_NOTICE_SC{
			.SystemMessageType = kind, .strUserUUID = "abcd1234", .strUserName = "Ben", .iSysMsgData = 1};
		server->Push(news);
		GSProto::SCMessage ofTeam{.iCmd = GSProto::CMD_TEAM_MSG_NOTICE};
		ofTeam.scTeamMsgNotice = GSProto::CMD_TEAM_MSG_NOTICE_SC{.iType = kind,
			.strPlayerUUID = "abcd1234",
			.strPlayerName = "Ben",
			.iNewRight = 2,
			.iPlayerHead = 3,
			.bDirector = true};
		server->Push(ofTeam);
	}
	player.Pass(0.3f);
	OpenDoor(61506);
	player.Pass(0.3f);
	EXPECT_THAT(Texts(lines, "Strip/Words"), ElementsAre("Has joined the team.", "Is now Deputy.", "Has left the team.",
												 "Ben wants to lead the team. Decide in the list of members."));
	Save("chat_team");

	// At the next sign-in the server sends the old lines again: only those after the last look are unread.
	const int now = int(DateTime::UtcNow().SecondsSince(DateTime::UnixStart()));
	for (int later : {-60, 60}) {
		GSProto::SCMessage history{.iCmd = GSProto::CMD_TEAM_CHATHISTORY_QUEUE};
		history.scTeamChatHistoryQueue = GSProto::CMD_TEAM_CHATHISTORY_QUEUE_SC{
			.szChatHistoryList = {GSProto::TeamChatMessage{.strChatSend = "Hello", .iSendTime = now + later}}};
		server->Push(history);
		player.Pass(0.2f);
		EXPECT_EQ(OwnSystem<PlayerChat>()->bChatRed, later > 0) << later << " seconds after the last look";
	}

	player.Click("Chat/Root/Frame/Tabs/News");
	player.Pass(0.3f);
	EXPECT_THAT(Texts("Chat/Root/Frame/Page/News/Container", "Label"),
		ElementsAre("Your team rank is now Flower pot garden.", "Your rank is now Seedling.", "Ben likes your garden.",
			"Ben follows you now."));
}

TEST_F(LobbyWindows, TheTeamsRoomsInvite)
{
	OpenDoor(61506);
	player.Click("Chat/Root/Frame/Tabs/Room");
	const std::string rooms = "Chat/Root/Frame/Page/Lines/Rooms";
	EXPECT_FALSE(player.Sees(rooms));
	GSProto::SCMessage message{.iCmd = GSProto::CMD_TEAM_FIGHTTEAM_ROOMLIST};
	message.scTeamRoomList = GSProto::CMD_TEAM_FIGHTTEAM_ROOMLIST_SC{
		.szTeamRoomList = {GSProto::TeamRoomList{"ben", "Ben", 2, 17, "lin", "Lin"},
			GSProto::TeamRoomList{"mia", "Mia", 1, 18, "mia", "Mia"}}};
	server->Push(message);
	player.Pass(0.3f);
	EXPECT_EQ(player.Find(rooms + "/List").Get<QVGridScript>()->Cells().size(), 2u);
	EXPECT_THAT(player.Read(rooms + "/List/Container"), testing::HasSubstr("Ben"));
	Save("chat_rooms");
	player.Click("Chat/Root/Frame/Tabs/News");
	EXPECT_FALSE(player.Sees(rooms));
}

TEST_F(LobbyWindows, ANewNameIsKeptWithAllElse)
{
	OwnProfile()->mSex = false;
	OpenDoor(61508);
	const std::string frame = "SetNameMessageBox/Root/Frame/";
	auto &input = *player.Find(frame + "Input").Get<InputField>();
	input.SetText("");
	player.Click(frame + "OK");
	EXPECT_EQ(player.Read(frame + "Notice"), "Please write a name.");
	Save("name");
	input.SetText("七个字的名字呢");
	player.Click(frame + "OK");
	player.Pass(0.5f);
	EXPECT_EQ(Preferences::GetText(LocalConstKey::NickName), "七个字的名字");
	EXPECT_EQ(Preferences::GetInt(LocalConstKey::Sex), 1);
	EXPECT_EQ(OwnProfile()->mName, "七个字的名字");
}

TEST_F(LobbyWindows, PlayersAreFoundByTheirPublicNames)
{
	OpenDoor(61509);
	const std::string frame = "QRCodeBox/Root/Frame/";
	auto search = [&](const std::string &id) {
		player.Find(frame + "Search/Input").Get<InputField>()->SetText(id);
		player.Click(frame + "Search/Find");
		player.Pass(0.3f);
	};
	search(PublicIdOf(*OwnProfile()));
	EXPECT_TRUE(player.Sees("SampleTips"));
	search("nobody");
	EXPECT_TRUE(player.Sees(frame + "NotFound"));
	player.Click(frame + "NotFound/Back");
	search("oskar");
	EXPECT_EQ(player.Read(frame + "Found/Player/LabelName"), "Oskar");
	Save("card");
	player.Click(frame + "Found/Follow");
	player.Pass(0.8f);
	EXPECT_EQ(player.Read(frame + "Found/Follow/Label"), "Following");
	player.Click(frame + "Found/Follow");
	player.Pass(0.3f);
	EXPECT_EQ(player.Read(frame + "Found/Follow/Label"), "Follow");
}

TEST_F(LobbyWindows, AChosenPortraitIsKept)
{
	OpenDoor(61503);
	Save("portraits");
	player.Find("ChangeHeadPortait/Root/Frame/List").Get<QVGridScript>()->Cells().at(2)->TouchClicked();
	Close("ChangeHeadPortait");
	EXPECT_EQ(OwnProfile()->mPortraitID, 3);
	OpenDoor(61501);
	EXPECT_EQ(OwnProfile()->mPortraitID, 3) << "the server knows it, too";
}

TEST_F(LobbyWindows, TheShareLinkHidesTheKey)
{
	const std::string frame = "PlayerShare/Root/Frame/";
	ThisDevice().SetClipboard("mine");
	OpenDoor(61505);
	player.Click(frame + "Share");
	EXPECT_EQ(ThisDevice().Clipboard(), "mine") << "this server has no links";
	Close("PlayerShare");
	(*startDocument::accepted)->user_config_share_url = "https://example.org/{0}/{1}/{2}";
	OpenDoor(61505);
	EXPECT_EQ(player.Read(frame + "Link/Address"),
		"https://example.org/" + PublicIdOf(*OwnProfile()) + "/" + OwnProfile()->mName + "/{2}");
	Save("share");
	player.Click(frame + "Edit");
	player.Pass(0.3f);
	const std::string box = "ShareMessageBox/Root/Frame/";
	player.Find(box + "Input").Get<InputField>()->SetText(std::string(120, 'a'));
	Save("share_words");
	player.Click(box + "Save");
	player.Pass(0.5f);
	EXPECT_FALSE(player.Sees("ShareMessageBox"));
	player.Click(frame + "Edit");
	player.Pass(0.3f);
	EXPECT_EQ(player.Read(box + "Input/Label"), std::string(100, 'a'));
	Close("ShareMessageBox");
	Close("PlayerShare");
	(*startDocument::accepted)->disable_share = "1";
	OpenDoor(61505);
	EXPECT_FALSE(player.Sees("PlayerShare"));
}

TEST_F(LobbyWindows, ExplainTheRanksAndEndASeason)
{
	OpenDoor(61513);
	EXPECT_EQ(player.Read("JunxianDes/Root/Frame/Title"), "Ranks of players");
	Save("ranks");
	Close("JunxianDes");
	OpenDoor(61514);
	EXPECT_EQ(player.Read("JunxianDes/Root/Frame/Title"), "Last one standing");
	Close("JunxianDes");
	OpenDoor(61515);
	Save("team_ranks");
	player.Click("DuanweiDes/Root/Frame/Guide");
	player.Pass(0.5f);
	EXPECT_TRUE(player.Sees("TeamGuide"));
	Save("team_guide");
	UITeamGuideSgl::Hidden();
	Close("DuanweiDes");
	OpenDoor(61516);
	Save("role");
	Close("SelectTank");
	OpenDoor(61512);
	EXPECT_EQ(player.Find("SeasonReward/Root/Frame/Rewards").ChildCount(), 2);
	Save("season");
	Close("SeasonReward");
	OpenDoor(61510);
	Save("invitation");
	Close("FTGroupInvatationMessageBox");
	OpenDoor(61511);
	EXPECT_EQ(player.Read("GetFocusBox/Root/Frame/Person/LabelName"), "Lin");
	player.Click("GetFocusBox/Root/Frame/Follow");
	player.Pass(0.3f);
	EXPECT_EQ(player.Read("GetFocusBox/Root/Frame/Follow/Label"), "Following");
	Save("follow");
}

TEST_F(LobbyWindows, RoomsOpenOrAskForTheirPassword)
{
	const std::string rooms = "UIRoot/Lobby/Beside/Rooms/";
	EXPECT_FALSE(player.Sees(rooms + "Free1"));
	EXPECT_TRUE(player.Sees(rooms + "Free2"));
	player.Find(rooms + "Container").Child(1).Find("Join")->Get<Button>()->TouchClicked();
	player.Pass(0.5f);
	EXPECT_TRUE(player.Sees("PasswordInput"));
	UIPassworldInputSgl::Hidden();
	player.Pass(0.3f);
	player.Find(rooms + "Container").Child(0).Find("Join")->Get<Button>()->TouchClicked();
	player.Pass(0.3f);
	EXPECT_TRUE(player.Sees("SampleTips")) << "there are no rooms here, and the player is told";
	Save("rooms");
}

// The lobby has no board, so only the list is checked: the reward comes on the home map.
TEST_F(LobbyWindows, AnOwnAchievementIsTakenFromTheProfile)
{
	server->Arrange(OwnProfile()->mUUID, [](Request &request) {
		GSProto::CMD_PLAYERINFO_ACHIEVEMENT_SC tasks;
		tasks.szAchievementList = {GSProto::AchievementItem{.iAchievementID = 101, .iCurProgress = 1}};
		request.Save(tasks);
	});
	OpenDoor(61501);
	player.Click("PlayerInfo/Root/Frame/Tabs/Achievements");
	player.Pass(1);
	Save("achievement_ready");
	const Ref<QVGridScript> list = player.Find("PlayerInfo/Root/Frame/Page/Achievements").Get<QVGridScript>();
	list->Cells().at(0)->GetObject().Find("Get")->Get<Button>()->TouchClicked();
	player.Pass(1);
	Save("achievement_taken");
	EXPECT_TRUE(list->Cells().at(1)->GetObject().Find("Done")->IsActive());
}
