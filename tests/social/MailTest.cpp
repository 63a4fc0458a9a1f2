#include "config/LocManager.h"
#include "core/BuildSystemConfig.h"
#include "core/LocalConstKey.h"
#include "engine/Encoding.h"
#include "model/BagSystem.h"
#include "model/OwnPlayer.h"
#include "records/gs_mail.h"
#include "records/gs_shared.h"
#include "server/Request.h"
#include "social/MailText.h"
#include "support/HomeGame.h"
#include "support/ScreenTest.h"
#include "ui/QVBaseCellScript.h"
#include "ui/QVGridScript.h"

#include <gmock/gmock.h>

using GSProto::AwardUnit;
using GSProto::MailUnit;
using testing::ElementsAre;

static const std::string mailFrame = "MailNew/Root/Frame/";

// The mailbox, from the envelope on the home screen to the counters, with the home server.
class Mail : public HomeGame {
protected:
	Mail() { seesWindows = true; }

	void Open()
	{
		player.Pass(0.3f);
		player.Click("UILoginRoot/Panel/Container/TopRight/Mail");
		player.Pass(0.5f);
	}
	// Puts letters into the mailbox, the newest first.
	void Receive(const std::vector<MailUnit> &mails)
	{
		server->Arrange(Preferences::GetText(LocalConstKey::UserUUID), [&](Request &request) {
			GSProto::CMD_MAIL_LIST_SC box;
			for (const MailUnit &mail : mails) {
				MailUnit &kept = *box.mailList.emplace_back(mail);
				kept.iSendSec = request.now / 1000 - std::int64_t(box.mailList.size());
				kept.iRemaindSec = 100'000;
			}
			request.Save(box);
		});
	}
	std::vector<std::string> Titles()
	{
		std::vector<std::string> titles;
		if (player.Sees(mailFrame + "List"))
			for (const auto &cell : player.Find(mailFrame + "List/Mails").Get<QVGridScript>()->Cells())
				titles.push_back(cell->GetObject().Find("Title")->Get<Label>()->Text());
		return titles;
	}
	static MailUnit Letter(const std::string &title, bool isRead = false)
	{
		MailUnit mail{.strMailUUID = title, .iMailId = 1000, .bHaveRead = isRead};
		mail.paramList.emplace_back(GSProto::mailParam{.strVal = title});
		mail.paramList.emplace_back(GSProto::mailParam{.strVal = "All about " + title});
		return mail;
	}
	static MailUnit Present(const std::string &title, int gold)
	{
		MailUnit mail = Letter(title, true);
		mail.szAttachment.emplace_back(AwardUnit{.iType = GSProto::enAwardType_Prop, .iId = 1, .iVal = gold});
		return mail;
	}
	static int Gold() { return BoardCounters::GetInstance().Get(eP_Gold); }
	void Save(const std::string &name) { player.SavePicture(testing::TempDir() + "/" + name + ".png"); }
};

TEST_F(Mail, ANewPlayerFindsAPresent)
{
	const int gold = Gold(), sticks = BoardCounters::GetInstance().Get(eP_MagicStick);
	EXPECT_TRUE(player.PassUntil(
		[&] { return player.Sees("UILoginRoot/Panel/Container/TopRight/SpriteSetting/SpriteRed"); }, 3));
	Open();
	EXPECT_EQ(player.Read(mailFrame + "Mail/Title"), "Welcome to your garden!");
	Save("mail_welcome");
	player.Click(mailFrame + "Mail/Get");
	player.Pass(0.5f);
	EXPECT_EQ(Gold(), gold + 50);
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_MagicStick), sticks + 3);
	EXPECT_TRUE(player.Sees(mailFrame + "Empty"));
	EXPECT_FALSE(player.Sees("UILoginRoot/Panel/Container/TopRight/SpriteSetting/SpriteRed"));
	Save("mail_empty");
	player.Click(mailFrame + "Close");
	Open();
	EXPECT_TRUE(player.Sees(mailFrame + "Empty"));
}

TEST_F(Mail, WhoComesFromTheSettingsCanGoBackToThem)
{
	Open();
	EXPECT_FALSE(player.Sees(mailFrame + "Back"));
	player.Click(mailFrame + "Close");
	for (const bool isBack : {true, false}) {
		player.Pass(0.5f);
		player.Click("UILoginRoot/Panel/Container/TopRight/SpriteSetting");
		player.Pass(0.5f);
		player.Click("FenroSetUp/Root/SpriteContent/Doors/MailBtn");
		player.Pass(1);
		Save("mail_from_settings");
		if (isBack)
			UIRootCacheManager::GoBack();
		else
			player.Click(mailFrame + "Close");
		player.Pass(1);
		EXPECT_FALSE(player.Sees("MailNew"));
		EXPECT_EQ(player.Sees("FenroSetUp"), isBack);
		UIRootCacheManager::DoClear();
	}
}

TEST_F(Mail, APresentIsGivenOnceWhateverHappensToTheAnswer)
{
	const int gold = Gold();
	Open();
	server->HoldAnswers(GSProto::CMD_MAIL_GET_ATTACHMENT);
	player.Click(mailFrame + "Mail/Get");
	player.Click(mailFrame + "Mail/Get");
	player.Click(mailFrame + "Close");
	player.Pass(0.5f);
	server->CutConnections();
	server->ReleaseAnswers();
	EXPECT_TRUE(player.PassUntil([&] { return Gold() != gold; }));
	player.Pass(5);
	EXPECT_EQ(Gold(), gold + 50);
}

TEST_F(Mail, ARefusedPresentSaysSoAndStays)
{
	Receive({Present("gold", 5)});
	Open();
	server->RefuseNext(GSProto::CMD_MAIL_GET_ATTACHMENT);
	player.Click(mailFrame + "Mail/Get");
	player.Pass(0.3f);
	EXPECT_TRUE(player.Sees("SampleTips"));
	EXPECT_THAT(Titles(), ElementsAre("gold"));
	const int gold = Gold();
	player.Click(mailFrame + "Mail/Get");
	player.Pass(0.5f);
	EXPECT_EQ(Gold(), gold + 5);
}

// One click too many must not cost a letter that nobody has read.
TEST_F(Mail, UnreadLettersSurviveManyClicks)
{
	Receive({Letter("read", true), Letter("one"), Letter("two"), Letter("three")});
	Open();
	for (int i = 0; i < 5; i++) {
		player.Click(mailFrame + "List/TidyUp");
		player.Pass(0.2f);
	}
	EXPECT_THAT(Titles(), ElementsAre("one", "two", "three"));
	EXPECT_EQ(player.Read(mailFrame + "Mail/Body/Text"), "Choose a letter to read it.");
	EXPECT_FALSE(player.Sees(mailFrame + "Mail/Delete"));
	Save("mail_nothing_chosen");
}

TEST_F(Mail, ManyClicksTakeThePresentOfOneLetter)
{
	Receive({Present("first", 5), Present("second", 7), Present("third", 9)});
	const int gold = Gold();
	Open();
	for (int i = 0; i < 3; i++) {
		player.Click(mailFrame + "Mail/Get");
		player.Pass(0.16f);
	}
	player.Pass(1);
	EXPECT_THAT(Titles(), ElementsAre("second", "third"));
	EXPECT_EQ(Gold(), gold + 5);
	player.Click(mailFrame + "Mail/Get");
	player.Pass(0.5f);
	EXPECT_EQ(Gold(), gold + 12);
}

TEST_F(Mail, AMaterialGoesIntoTheBag)
{
	MailUnit mail = Letter("Berries");
	mail.szAttachment.emplace_back(AwardUnit{.iType = GSProto::enAwardType_Item, .iId = 5001, .iVal = 4});
	Receive({mail});
	Open();
	Save("mail_berries");
	player.Click(mailFrame + "Mail/Get");
	player.Pass(0.5f);
	EXPECT_EQ(OwnSystem<BagSystem>()->GetSameItemCount(5001), 4);
}

TEST_F(Mail, MailsGoOnlyWhenTheyAreEmpty)
{
	Receive({Letter("first"), Present("gold", 5), Letter("old", true), Letter("unread"), Present("more", 7),
		Letter("sixth"), Letter("last")});
	const int gold = Gold();
	Open();
	EXPECT_THAT(Titles(), ElementsAre("first", "gold", "old", "unread", "more", "sixth", "last"));
	Save("mail_list");
	player.Click(mailFrame + "List/TidyUp");
	player.Pass(0.2f);
	EXPECT_THAT(Titles(), ElementsAre("gold", "unread", "more", "sixth", "last"));
	player.Click(mailFrame + "List/All");
	Save("mail_chosen");
	player.Click(mailFrame + "List/Chosen");
	player.Pass(0.2f);
	EXPECT_THAT(Titles(), ElementsAre("gold", "more"));
	player.Click(mailFrame + "List/TakeAll");
	player.Pass(0.5f);
	EXPECT_EQ(Gold(), gold + 12);
	EXPECT_THAT(Titles(), ElementsAre());
}

TEST_F(Mail, WhoDeletesALetterFarDownGoesOnThere)
{
	std::vector<MailUnit> letters;
	for (int i = 0; i < 12; i++)
		letters.push_back(Letter("letter " + std::to_string(i), true));
	Receive(letters);
	Open();
	const std::string list = mailFrame + "List/Mails";
	player.Roll(list + "/Container/Cell", -4);
	player.Pass(1);
	const Vec3 place = player.Find(list).LocalPosition();
	player.Find(list).Get<QVGridScript>()->GetData(6)->TouchClicked();
	player.Click(mailFrame + "Mail/Delete");
	player.Pass(1);
	EXPECT_EQ(Titles().size(), letters.size() - 1);
	EXPECT_EQ(player.Find(list).LocalPosition(), place);
}

class MailTexts : public ScreenTest {
protected:
	static MailUnit Make(int kind, const std::vector<std::string> &values, int version = 0)
	{
		MailUnit mail{.iMailId = kind};
		mail.iRequireVer = version;
		for (const std::string &value : values)
			mail.paramList.emplace_back(GSProto::mailParam{.strVal = value});
		return mail;
	}
};

TEST_F(MailTexts, FollowTheirTemplates)
{
	const std::string notice = R"({"m_data": [{"title": ")" + ToBase64("Old") + R"(", "body": ")" +
							   ToBase64("Please update") + R"("}, {"title": ")" + ToBase64("New") + R"(", "body": ")" +
							   ToBase64("Thank you") + R"("}]})";
	BuildSystemConfig::BUILD_VERSION = "1.11.0";
	const struct {
		MailUnit mail;
		std::string title, body;
	} cases[] = {
		{Make(7777, {}), "Need To Update Data", "Need To Update Data"},
		{Make(1000, {"Hello", "there {0}"}), "Hello", "there {0}"},
		{Make(1000, {}), "A letter for you", ""},
		{Make(99, {"abc#12"}), "News from your garden", "abc\n12"},
		{Make(101, {}), "News from the festival", "Week 1 of the garden festival is over. Thank you for coming!"},
		{Make(301, {}), "Sorry for the wait",
			"Your garden could not be reached for a while. Please accept 20 energy for the wait."},
		{Make(2000, {notice}, 68353), "Old", "Please update"},
		{Make(2000, {notice}, 68352), "New", "Thank you"},
		{Make(2000, {"{"}, 68353), "A new version", ""},
	};
	for (const auto &[mail, title, body] : cases) {
		EXPECT_EQ(MailText::TitleOf(mail), title);
		EXPECT_EQ(MailText::Of(mail).title, title);
		EXPECT_EQ(MailText::Of(mail).body, body);
	}
	EXPECT_TRUE(MailText::AsksForUpdate(cases[6].mail));
	EXPECT_FALSE(MailText::AsksForUpdate(cases[7].mail));
}
