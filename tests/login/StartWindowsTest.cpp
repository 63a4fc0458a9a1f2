#include "config/LocManager.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "engine/Web.h"
#include "login/LoginManager.h"
#include "login/UIAnnouncementScript.h"
#include "login/UIRepeatAccount.h"
#include "login/URLParam.h"
#include "login/WebTexts.h"
#include "model/GameManager.h"
#include "records/gs_login.h"
#include "records/gs_shared.h"
#include "support/ScreenTest.h"
#include "support/ScriptedServer.h"

// The windows of the start that tell news, and ask which of two gardens goes on.
class StartWindows : public ScreenTest {
protected:
	~StartWindows() override { SetWebScript({}); }

	void Look(const std::string &name, const std::string &frame)
	{
		Save(name);
		ExpectTidy(player.Find(frame), name);
	}
};

TEST_F(StartWindows, NewsComeInThePlayersLanguage)
{
	SetWebScript([](const WebQuery &query) {
		const int news = 90221;
		EXPECT_EQ(query.form.at(0).first, "lang");
		EXPECT_EQ(query.form.at(0).second, LocManager::GetLanguage() == 1 ? "zh" : "en");
		return std::optional(WebAnswer{.text = LocManager::GetInstance().GetText(news)});
	});
	startDocument::accepted = LoginJosnData{.news_url = "http://news.example"};
	int closed = 0;
	for (const auto &[language, name] : {std::pair(2, "news_en"), {1, "news_zh"}}) {
		Preferences::SetInt("LanguageType", language);
		UIAnnouncementScript::SetAnnouncement([&] { closed++; });
		player.Pass(0.5f);
		Look(name, "AnnouncementMessageBox/Root/Frame");
		player.Click("AnnouncementMessageBox/Root/Frame/Close");
		player.Pass(0.3f);
		EXPECT_FALSE(player.Sees("AnnouncementMessageBox"));
	}
	EXPECT_EQ(closed, 2);
}

TEST_F(StartWindows, OnlyAClearAnswerBindsAGarden)
{
	ScriptedServer server;
	GameManager::GetInstance().CreateActorFromNet();
	Preferences::SetText(LocalConstKey::UserUUID, "me");
	Preferences::SetText(LocalConstKey::SSOUserID, "7");
	const std::string frame = "AccountSwitch/Root/Frame/";
	for (const auto &[language, type, choice, answer] :
		{std::tuple(2, "apple", "SaveNew", "Right"), {1, "fb", "SaveOld", "Right"}, {2, "fb", "SaveOld", "Left"}}) {
		SCOPED_TRACE(std::string(type) + choice + answer);
		Preferences::SetInt("LanguageType", language);
		Preferences::SetText(LocalConstKey::SSOType, type);
		UIRepeatAccountSgl::Open({.iSegment = 1});
		Look(std::string("account_switch_") + (language == 1 ? "zh" : "en"), "AccountSwitch/Root/Frame");
		player.Click(frame + choice);
		player.Pass(0.5f);
		EXPECT_FALSE(player.Sees("AccountSwitch"));
		player.Click(std::string("MessageBox/Root/Frame/") + answer);
		player.Pass(0.3f);
		const auto request = server.Sent(GSProto::CMD_DO_BINDACCOUNT).reqBindAccount;
		ASSERT_EQ(bool(request), answer == std::string("Right"));
		if (!request)
			continue;
		EXPECT_EQ(request->useCurrentData, choice == std::string("SaveNew"));
		EXPECT_EQ(request->account->strUUID, "me");
		EXPECT_EQ(bool(request->account->gameCenterAccount), type == std::string("apple"));
	}
}

TEST_F(StartWindows, ALinkFromOutsideNamesARoom)
{
	Preferences::SetInt(LocalConstKey::ZoneId, 3);
	LoginManager &login = LoginManager::GetInstance();
	login.HandleOpenURL("3&12&34");
	EXPECT_TRUE(login.GetURLParam().mNeed);
	EXPECT_EQ(login.GetURLParam().mRoomPW, "34");
	login.HandleOpenURL("4&12");
	EXPECT_FALSE(login.GetURLParam().mNeed);
	EXPECT_EQ(login.GetURLParam().mRoomPW, "") << "the password was another room's";
	login.HandleOpenURL("3");
	EXPECT_EQ(login.GetURLParam().mRoomID, "");
	const LiveJosnData live =
		LiveJosnData::Read(R"({"groups": [{"title": "Now", "list": [{"img": "a", "url": "b", "t": "c"}]}]})");
	EXPECT_EQ(live.groups.at(0).list.at(0).url, "b");
	EXPECT_TRUE(LiveJosnData::Read("<html>").groups.empty());
}
