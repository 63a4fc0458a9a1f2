#include "core/VersionData.h"
#include "engine/Log.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(Version, ComparesPartByPart)
{
	const VersionData now("1.11.0.1000");
	EXPECT_TRUE(now.largerThan(VersionData("1.10.9.99999")));
	EXPECT_TRUE(now.smallerThan(VersionData("1.11.1.0")));
	EXPECT_FALSE(now.largerThan(now));
	EXPECT_THAT(VersionData("1.2.3.4.5").versionCode, ElementsAre(1, 2, 3, 4));
}

TEST(Version, ATextThatIsNoneIsOlderThanAll)
{
	std::vector<std::string> log;
	const LogListener listener([&](LogLevel, std::string_view text) { log.emplace_back(text); });
	for (const char *text : {"", "1.11.0", "1.11.x.0"})
		EXPECT_THAT(VersionData(text).versionCode, ElementsAre(0, 0, 0, 0)) << text;
	EXPECT_THAT(log, ElementsAre("Version data error !!", "Config version data error !! : 1.11.0",
						 "Config version data error !! : 1.11.x.0"));
}
