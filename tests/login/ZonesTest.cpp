#include "core/LocalConstKey.h"
#include "engine/Ping.h"
#include "engine/Preferences.h"
#include "engine/World.h"
#include "login/LoginManager.h"

#include <gmock/gmock.h>

#include <map>

using testing::ElementsAre;

// The places to play that the start-up document lists.
class Zones : public testing::Test {
protected:
	Zones()
	{
		SetPingScript([this](const std::string &address, int) -> std::optional<int> {
			return delays.contains(address) ? std::optional(delays[address]) : std::nullopt;
		});
	}
	~Zones() override
	{
		SetPingScript({});
		World::End();
		Preferences::Close();
	}

	std::vector<int> Ids() const
	{
		std::vector<int> ids;
		for (const NetZone &zone : login.mZones)
			ids.push_back(zone.mId);
		return ids;
	}

	std::map<std::string, int> delays;
	LoginManager &login = LoginManager::GetInstance();
};

TEST_F(Zones, EveryBuildHasItsOwnAndBadRowsCostOnlyThemselves)
{
	LoginJosnData document;
	document.ip_data = {{"a", "1", "0", "1", "20001"}, {"b", "2", "1", "2", "20001"}, {"c", "x", "0", "3", "20001"},
		{"d", "4", "0", "", "20001"}, {"e", "5", "0", "5", "Home"}, {"f", "6", "0", "6", "20001"},
		{"g", "7", "", "7", "8"}, {"h", "70000", "0", "8", "20001"}};
	struct Case {
		const char *mode;
		bool isReview;
		std::vector<int> zones;
	};
	for (const Case &entry : {Case{"", false, {1, 6}}, Case{"", true, {2}}, Case{"debug", false, {1, 2, 5, 6, 7}}}) {
		document.build_mode = entry.mode;
		startDocument::accepted = document;
		login.mExperienceService = entry.isReview;
		login.InitZone();
		EXPECT_EQ(Ids(), entry.zones);
	}
}

TEST_F(Zones, TheFastestIsChosenUnlessThePlayerChooses)
{
	login.mZones = {{.mId = 1, .mServerIP = "a"}, {.mId = 2, .mServerIP = "silent"}, {.mId = 3, .mServerIP = "c"}};
	delays = {{"a", 80}, {"c", 35}};
	int calls = 0;
	login.TestHosts([&] { calls++; });
	World::Frame(0.5f);
	login.TestHosts();
	for (int i = 0; i < 4; i++)
		World::Frame(0.5f);
	EXPECT_THAT(Ids(), ElementsAre(3, 1, 2));
	EXPECT_EQ(login.GetNetZone(2)->mDelay, 1000);
	EXPECT_EQ(Preferences::GetInt(LocalConstKey::ZoneId), 3);
	EXPECT_EQ(calls, 1) << "whoever waits hears once, also when it began anew meanwhile";

	login.TestHosts();
	Preferences::SetInt(LocalConstKey::ZoneId, 2);
	for (int i = 0; i < 4; i++)
		World::Frame(0.5f);
	EXPECT_EQ(Preferences::GetInt(LocalConstKey::ZoneId), 2);
	login.ConnectedFailReSetZoneID();
	EXPECT_EQ(Preferences::GetInt(LocalConstKey::ZoneId), 3) << "after the last comes the first";
}
