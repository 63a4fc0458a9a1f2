#include "core/Resources.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "records/gs_social.h"
#include "records/gs_team.h"
#include "support/ScreenTest.h"
#include "support/ScriptedServer.h"
#include "ui/UIRichText.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

// Texts with pictures and links, 300 units wide at most.
class RichTextTest : public ScreenTest {
protected:
	// Sets a text, and returns what stands in each row from the top down, with "*" for a picture.
	std::vector<std::string> Set(const std::string &text)
	{
		size = block->Set(text, {1, 1, 1, 1});
		player.Pass(0.1f); // what stood there before is destroyed at the end of the frame
		std::vector<std::string> rows;
		float bottom = 0;
		for (const Ref<Object> &part : block->GetObject().Find("Rows")->Children()) {
			const Ref<Widget> widget = part->Get<Widget>();
			const float below = part->LocalPosition().y - widget->Height() * (part->Get<Picture>() ? 0.3f : 0.5f);
			if (rows.empty() || std::abs(below - bottom) > 1)
				rows.emplace_back();
			bottom = below;
			const Ref<Label> label = part->Get<Label>();
			rows.back() += label ? label->Text() : "*";
			EXPECT_LE(std::abs(part->LocalPosition().x) + widget->Width() / 2, size.x / 2 + 1) << text;
		}
		return rows;
	}

	Ref<UIRichText> block =
		AddChild(*FindObject("UIRootCache"), Resources::Load("RichText").Template())->Get<UIRichText>();
	Vec2 size{0};
};

TEST_F(RichTextTest, IsSetIntoRows)
{
	EXPECT_THAT(Set("Combine them"), ElementsAre("Combine them"));
	const Vec2 line = size;
	EXPECT_THAT(Set("Combine them\nnow"), ElementsAre("Combine them", "now"));
	EXPECT_EQ(size, Vec2(300, 2 * line.y + 20));
	EXPECT_THAT(Set("Three equal things that touch become one better thing."),
		ElementsAre("Three equal things", "that touch become", "one better thing."));
	EXPECT_THAT(
		Set("Bring <603> to <[url=player#42]Mia[/url]> now"), ElementsAre("Bring * to [url=player#42]Mia[/url] now"));
	EXPECT_THAT(Set("三个相同的东西碰在一起，就会变成一个更好的东西。"),
		ElementsAre("三个相同的东西碰在一起，", "就会变成一个更好的东西。"));
	EXPECT_THAT(Set("Donaudampfschifffahrtsgesellschaft <603>"), ElementsAre("Donaudampfschifffahrtsgesellschaft", "*"))
		<< "what cannot be broken stays whole";
	EXPECT_THAT(Set(""), ElementsAre());
}

TEST_F(RichTextTest, AnOpenBracketIsText)
{
	std::vector<std::string> log;
	const LogListener listener([&](LogLevel, std::string_view text) { log.emplace_back(text); });
	EXPECT_THAT(Set("2 < 3"), ElementsAre("2 < 3"));
	EXPECT_THAT(log, testing::Contains("富文本标签配置错误：< 3"));
}

TEST_F(RichTextTest, ALinkDoesWhatItSaysWhenItIsWhole)
{
	struct Desktop : Device {
		void Browse(const std::string &address) override { opened.push_back(address); }
		std::vector<std::string> opened;
	};
	auto desktop = std::make_unique<Desktop>();
	const std::vector<std::string> &opened = desktop->opened;
	SetDevice(std::move(desktop));
	ScriptedServer server;
	auto touch = [&](const std::string &link) {
		Set("<[url=" + link + "]here[/url]>");
		player.Pass(0.5f);
		player.Click(player.PlaceOf("RichText/Rows/Link"));
	};
	for (const char *link :
		{"", "#", "player", "RoomID#5#a", "RoomID#five#a#b", "Join#a", "file:///etc/passwd", "item#5"})
		touch(link);
	EXPECT_THAT(server.SentCommands(), ElementsAre());
	EXPECT_THAT(opened, ElementsAre());

	touch("https://fenro.example/news#today");
	EXPECT_THAT(opened, ElementsAre("https://fenro.example/news#today"));
	touch("RoomID#5#a#b");
	EXPECT_EQ(server.Sent(GSProto::CMD_ANSWER_FRIEND_INVIATE).csAnswerFriendInvate->iRoomID, 5);
	touch("Join#anna#team");
	player.Pass(0.3f);
	EXPECT_NE(player.Read("MessageBox/Root/Frame/ShowContext1/Content"), "");
	player.Click("MessageBox/Root/Frame/Right");
	const auto accepted = server.Sent(GSProto::CMD_TEAM_APPLY_PROCESS).csApplyProcess;
	EXPECT_EQ(accepted->strPlayerUUID, "anna");
	EXPECT_EQ(accepted->strTeamUUID, "team");
	EXPECT_EQ(accepted->iOpType, 1);
	SetDevice(std::make_unique<Device>());
}
