#include "records/gs_shared.h"
#include "support/ScreenTest.h"
#include "ui/QVGridScript.h"
#include "ui/SignInSgl.h"
#include "ui/UIRewardsShowSgl.h"

class RewardsTest : public ScreenTest {
protected:
	static RecordRef<GSProto::AwardUnit> Award(int type, int id, int count)
	{
		RecordRef<GSProto::AwardUnit> award;
		award.Make() = {.iType = type, .iId = id, .iVal = count};
		return award;
	}
	const std::string grid = "RewardsShow/Root/Frame/List/Grid";
};

TEST_F(RewardsTest, PopUpOneAfterTheOther)
{
	int closed = 0;
	using namespace GSProto;
	UIRewardsShowSgl::Open(
		{Award(enAwardType_Prop, 1, 500), Award(enAwardType_Item, 1051, 1), Award(enAwardType_Element, 604, 3)},
		Handler<>([&] { closed++; }));
	player.Pass(0.3f);
	EXPECT_LT(player.Find(grid).Child(2).LocalScale().x, 0.1f);
	player.Pass(0.5f);
	EXPECT_EQ(player.Read(grid), "500");
	UIRewardsShowSgl::Open(
		{Award(enAwardType_Prop, 2, 30), Award(enAwardType_Element, 642, 1), Award(enAwardType_Element, 665, 12)});
	player.Pass(2);
	EXPECT_EQ(player.Find(grid).ChildCount(), 6);
	Save("rewards");

	UIRewardsShowSgl::Open(std::vector<RecordRef<AwardUnit>>(), {});
	player.Click("RewardsShow/Root/Frame/OK");
	EXPECT_FALSE(player.Sees("RewardsShow"));
	EXPECT_FALSE(UIRootCacheManager::GetInstance().Peek());
}

TEST_F(RewardsTest, TheCalendarKnowsWhatWasTaken)
{
	SignInSgl::Open({.iCurMonth = 2, .iAccSignIn = 3, .bCanGetAward = true, .iFrom = 1});
	Save("signin");
	const auto &days = player.Find("SignIn/Root/Frame/List").Get<QVGridScript>()->Cells();
	auto state = [&](int day) { return static_cast<SignInItemScript &>(*days.at(day)).GetState(); };
	using enum SignInItemScript::State;
	EXPECT_EQ(days.size(), 29);
	EXPECT_EQ(std::vector({state(2), state(3), state(4)}), std::vector({HaveGet, CanGet, Normal}));
	SignInSgl::GetOpen()->TakeDay();
	EXPECT_EQ(std::vector({state(3), state(4)}), std::vector({HaveGet, Normal}));
	EXPECT_FALSE(player.Sees("SignIn/Root/Frame/OK")) << "once a day";
}
