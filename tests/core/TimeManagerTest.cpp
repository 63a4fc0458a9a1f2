#include "core/TimeManager.h"
#include "engine/Time.h"
#include "engine/World.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

class Timers : public testing::Test {
protected:
	void TearDown() override { World::End(); }

	// Two steps more than needed, as the sum of the steps is not exact.
	void Pass(float seconds)
	{
		for (int i = 0; i < seconds / Time::FixedStep + 2; i++)
			World::Frame(Time::FixedStep);
	}
	static std::int64_t Left(std::string_view id) { return TimeManager::GetInstance().GetLeftTimeById(id); }
	EventTime Say(const std::string &what)
	{
		return [this, what](const std::string &id, double left) {
			std::string line = what + " " + id + " " + std::to_string(int(left));
			if (heard.empty() || heard.back() != line)
				heard.push_back(line);
		};
	}

	std::vector<std::string> heard;
};

TEST_F(Timers, ACountdownTellsEachSecondAndItsEnd)
{
	TimeManager::Register("tea", 3, Say("end"), Say("left"));
	EXPECT_EQ(Left("tea"), 3);
	Pass(3);
	EXPECT_THAT(heard, ElementsAre("left tea 3", "left tea 2", "left tea 1", "end tea 0"));
	EXPECT_EQ(Left("tea"), 0);
	Pass(1);
	EXPECT_EQ(heard.size(), 4u);
	EXPECT_FALSE(TimeManager::GetInstance().GetTimeDataById("tea"));

	TimeManager::Register("never", 0, Say("end"), Say("left"));
	Pass(1);
	EXPECT_EQ(heard.size(), 4u) << "nothing was ever left of it";
}

// The machine was asleep, or the game in the background.
TEST_F(Timers, GoOnWhileNobodyLooks)
{
	TimeManager &timers = TimeManager::GetInstance();
	TimeManager::Register("tea", 100, Say("end"));
	TimeManager::Register("clock", 1000, {}, {}, true);
	timers.AddTimeDic("offer", {.startTime = 0, .totelTime = 50});
	timers.PassTime(30);
	Pass(0);
	EXPECT_EQ(Left("tea"), 70);
	EXPECT_EQ(Left("clock"), 1030);
	EXPECT_EQ(timers.GetLeftTimeByUUID("offer"), 20);
	timers.PassTime(90);
	Pass(0);
	EXPECT_THAT(heard, ElementsAre("end tea 0"));
	EXPECT_LE(timers.GetLeftTimeByUUID("offer"), 0);
}

TEST_F(Timers, ANewOneTakesThePlaceOfTheOldWithoutAWord)
{
	TimeManager::Register("tea", 1, Say("old"));
	TimeManager::Register("tea", 2, [this](const std::string &id, double) {
		heard.push_back("new");
		TimeManager::Register(id, 5);
	});
	Pass(2);
	EXPECT_THAT(heard, ElementsAre("new"));
	EXPECT_EQ(Left("tea"), 5);
}

TEST_F(Timers, OthersMayFollow)
{
	TimeManager &timers = TimeManager::GetInstance();
	EventTime left = Say("left"), end = Say("end"), other = Say("other end");
	timers.AddEvent("tea", left);
	TimeManager::Register("tea", 2);
	timers.AddEvent("tea", left);
	timers.AddEndEvent("tea", end);
	timers.AddEndEvent("tea", other);
	Pass(0.5f);
	timers.RemoveEvent("tea", left);
	timers.RemoveEndEvent("tea", end);
	Pass(2);
	EXPECT_THAT(heard, ElementsAre("left tea 2", "other end tea 0"));

	timers.AddTimeDic("sleep", {.startTime = 1, .totelTime = 10});
	EXPECT_EQ(timers.GetLeftTimeByUUID("sleep"), 11 - int(Time::Game()));
	EXPECT_EQ(timers.GetLeftTimeByUUID("tea"), 0);
}

TEST_F(Timers, OthersCountUpAndAllRestWithTheGame)
{
	TimeManager::Register(TimeEventDef::Event_Time, 1700000000, {}, {}, true);
	TimeManager::Register("tea", 60);
	Pass(2.5f);
	EXPECT_EQ(Left(TimeEventDef::Event_Time), 1700000002);
	Time::SetScale(0);
	Pass(10);
	EXPECT_EQ(Left(TimeEventDef::Event_Time), 1700000002);
	EXPECT_EQ(Left("tea"), 58);
	EXPECT_EQ(Left("coffee"), 0);
	EXPECT_THAT(heard, IsEmpty());
}
