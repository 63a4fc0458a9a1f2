#include "engine/Device.h"

#include "engine/Log.h"
#include "engine/Preferences.h"

#include <gmock/gmock.h>

#include <cstdlib>

using testing::ElementsAre;

TEST(Device, KnowsTheLanguageOfTheDesktop)
{
	const std::pair<const char *, SystemLanguage> cases[] = {
		{"uk_UA.UTF-8", SystemLanguage::Ukrainian},
		{"zh_TW", SystemLanguage::ChineseTraditional},
		{"zh_SG.UTF-8", SystemLanguage::Chinese},
		{"hi_IN", SystemLanguage::English},
		{"C", SystemLanguage::English},
	};
	setenv("LANG", "de_DE.UTF-8", 1);
	for (auto [name, language] : cases) {
		setenv("LC_ALL", name, 1);
		EXPECT_EQ(Device().Language(), language) << name;
	}
	unsetenv("LC_ALL");
	unsetenv("LC_MESSAGES");
	EXPECT_EQ(Device().Language(), SystemLanguage::German);
	unsetenv("LANG");
}

TEST(Device, OpensWebPagesOnly)
{
	struct Desktop : Device {
		void Browse(const std::string &address) override { opened.push_back(address); }
		std::vector<std::string> opened;
	} desktop;
	const LogListener listener([](LogLevel, std::string_view) {});
	for (const char *address : {"https://example.com/a?b=c&d=$(e)", "HTTP://example.com", "file:///etc/passwd", "-h",
			 "", "javascript:alert(1)", "https://example.com/\n--x", "example.com"})
		desktop.OpenAddress(address);
	EXPECT_THAT(desktop.opened, ElementsAre("https://example.com/a?b=c&d=$(e)", "HTTP://example.com"));
}

TEST(Device, KeepsItsIdAndReachesThisMachine)
{
	const std::string id = Device().Id();
	EXPECT_EQ(id.size(), 36u);
	EXPECT_EQ(Device().Id(), id);
	Preferences::Close();
	EXPECT_NE(Device().Id(), id);
	Preferences::Close();
	EXPECT_EQ(Device().Network(), NetworkKind::LocalNetwork);

	Device device;
	device.SetClipboard("copied");
	EXPECT_EQ(device.Clipboard(), "copied");
}
