#include "config/LocManager.h"
#include "core/LocalConstKey.h"
#include "engine/Device.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Widget.h"
#include "model/PlayerSystem.h"
#include "records/gs_progress.h"
#include "records/gs_shared.h"
#include "server/Request.h"
#include "social/UIPlayerInfo.h"
#include "support/HomeGame.h"
#include "ui/QVBaseCellScript.h"
#include "ui/QVGridScript.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

static const std::string profile = "PlayerInfo/Root/Frame/";
static const std::string page = profile + "Page/Profile/";

// Profiles as the home server tells them.
class Profile : public HomeGame {
protected:
	Profile() { seesWindows = true; }

	void Open(const std::string &id)
	{
		UIPlayerInfoSgl::Open(id, false);
		player.Pass(0.6f);
	}
	static int Gold() { return BoardCounters::GetInstance().Get(eP_Gold); }
};

TEST_F(Profile, ANeighbourIsSeenAndFollowed)
{
	const int gold = Gold();
	Open("mia");
	EXPECT_EQ(player.Read(page + "Person/LabelName"), "Mia");
	EXPECT_EQ(player.Read(page + "Time"), "Here 2h ago");
	EXPECT_EQ(player.Read(page + "Team/Label"), "Bumblebees");
	EXPECT_EQ(player.Read(page + "Actions/Follow/Label"), "Follow");
	Save("profile_mia");
	for (int click = 0; click < 2; click++) {
		player.Click(page + "Actions/Follow");
		player.Pass(0.15f);
	}
	player.Pass(1);
	EXPECT_EQ(player.Read(page + "Actions/Follow/Label"), "Following");
	EXPECT_FALSE(player.Sees("MessageBox")) << "a double click follows, and does not ask whether to stop";

	player.Click(profile + "Tabs/Achievements");
	player.Pass(1);
	Save("profile_tasks");
	const auto &cells = player.Find(profile + "Page/Achievements").Get<QVGridScript>()->Cells();
	ASSERT_EQ(cells.size(), 9u);
	EXPECT_FALSE(cells[0]->GetObject().Find("Get")->IsActive());
	player.Click(profile + "Close");
	player.Pass(0.5f);
	EXPECT_EQ(Gold(), gold) << "her tasks are hers";
}

TEST_F(Profile, ANameInATaskLeadsToTheNeighbour)
{
	OpenWindow(enFuncName_FenroTaskInfo, {26, 0});
	player.Pass(0.6f);
	Save("profile_link");
	player.Click("FenroTaskInfoPanel/Root/Frame/Text/Rows/Link");
	player.Pass(0.6f);
	EXPECT_EQ(player.Read(page + "Person/LabelName"), "Mia");
}

TEST_F(Profile, TheOwnLineIsKept)
{
	const std::string account = Preferences::GetText(LocalConstKey::UserUUID);
	Open(account);
	EXPECT_EQ(player.Read(page + "Id"), account.substr(0, 8)) << "whoever knows the rest is let in";
	EXPECT_FALSE(player.Sees(page + "Actions"));
	player.Click(page + "Line/Input");
	player.Type("三十一个字的签名太长了只有前面三十个会留下来后面的那些都没有地方放了真可惜");
	player.Click(page + "Line/Save");
	player.Pass(0.3f);
	Save("profile_own");
	const std::string kept = "三十一个字的签名太长了只有前面三十个会留下来后面的那些都没有";
	player.Click(profile + "Close");
	Open(account.substr(0, 8));
	EXPECT_EQ(player.Read(page + "Line/Input/Label"), kept) << "also by the name that others use";
	player.Click(profile + "Tabs/Achievements");
	Save("profile_own_tasks");
	Preferences::SetInt("LanguageType", 1);
	player.Click(profile + "Close");
	player.Pass(0.3f);
	Open(account);
	Save("profile_own_zh");
}

class LaterProfile : public HomeGame {
protected:
	LaterProfile() : HomeGame(false, false, 9) { seesWindows = true; }
};

TEST_F(LaterProfile, TheBarOfAnAchievementLiesOnNoReward)
{
	for (const Vec2 size : {Vec2(1136, 640), {640, 1136}}) {
		ThisDevice().SetScreenSize(size);
		player.Pass(1);
		UIRootCacheManager::DoClear();
		UIPlayerInfoSgl::Open(Preferences::GetText(LocalConstKey::UserUUID), false);
		player.Pass(0.6f);
		player.Click(profile + "Tabs/Achievements");
		player.Pass(1);
		player.SavePicture(testing::TempDir() + "/achievements_" + std::to_string(int(size.x)) + ".png");
		int rows = 0;
		for (const Ref<QVBaseCellScript> &cell :
			player.Find(profile + "Page/Achievements").Get<QVGridScript>()->Cells()) {
			const Object &row = cell->GetObject(), &bar = *row.Find("Progress"), &rewards = *row.Find("Rewards");
			if (!bar.IsActive() || !rewards.IsActive())
				continue;
			const Rect below = row.ToLocal(bar, bar.Get<Widget>()->LocalArea());
			EXPECT_TRUE(Common(below, row.ToLocal(rewards, Widget::AreaOfAll(rewards))).Empty()) << rows;
			rows++;
		}
		EXPECT_GT(rows, 0);
		player.Click(profile + "Close");
	}
}

TEST_F(LaterProfile, AchievementsBeginAtTheTopWhenTheScreenIsTurned)
{
	UIPlayerInfoSgl::Open(Preferences::GetText(LocalConstKey::UserUUID), false);
	player.Pass(0.6f);
	player.Click(profile + "Tabs/Achievements");
	player.Pass(1);
	const Object &list = player.Find(profile + "Page/Achievements");
	const auto gap = [&list] {
		const Object &first = list.Get<QVGridScript>()->Cells().at(0)->GetObject();
		return list.Get<Panel>()->Region().top - list.ToLocal(first, first.Get<Widget>()->LocalArea()).top;
	};
	const auto middle = [&list] {
		const Rect region = list.Get<Panel>()->Region();
		return list.LocalPosition().y + (region.top + region.bottom) / 2;
	};
	const float before = gap(), middleBefore = middle();
	for (const Vec2 size : {Vec2(640, 1136), {1136, 640}}) {
		player.Roll(profile + "Page/Achievements", -3);
		ThisDevice().SetScreenSize(size);
		player.Pass(0.5f);
		EXPECT_NEAR(gap(), before, 1) << size.x;
		EXPECT_NEAR(middle(), middleBefore, 1) << size.x;
	}
}

TEST_F(Profile, SomebodyWhoIsNotThereIsTold)
{
	Open("nobody");
	EXPECT_TRUE(player.Sees("SampleTips"));
	EXPECT_FALSE(player.Sees("PlayerInfo"));
}
