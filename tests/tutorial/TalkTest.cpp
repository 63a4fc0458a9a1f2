#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/World.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/Widget.h"
#include "login/UINewVersionSgl.h"
#include "model/OpenFunctions.h"
#include "records/gs_progress.h"
#include "support/HomeScreen.h"
#include "support/ScriptedServer.h"
#include "tutorial/GuidePanelScript.h"
#include "ui/TuvoShowMessageSgl.h"
#include "ui/UIMessageBoxSgl.h"
#include "windows/SampleTipsSgl.h"
#include "windows/UIRootCacheManager.h"
#include "windows/enFuncName.h"

#include <algorithm>
#include <ranges>

// People who talk over the home screen.
class Talk : public HomeScreen {
protected:
	static constexpr int Welcome = 1, Unknown = 4711;

	void Begin(int talk)
	{
		GuidePanelSgl::PlayRoleDialog(talk, [this] { ends++; });
		player.Pass(0.3f);
	}
	int ends = 0;
};

TEST_F(Talk, WhoSpeaksMovesItsMouth)
{
	Begin(Welcome);
	auto isSeen = [this](std::string_view picture) {
		Camera::CollectAll();
		const auto entries = player.Find("UICamera").Get<Camera>()->Shown().Entries();
		return std::ranges::find(entries, picture, &DrawList::Shown::name) != entries.end();
	};
	EXPECT_TRUE(isSeen("renwu3-adapt"));
	EXPECT_TRUE(player.PassUntil([&] { return isSeen("flora_mouth"); }, 2));
	EXPECT_TRUE(player.PassUntil([&] { return !isSeen("flora_mouth"); }, 2));
}

// A question, a notice or the wait for the server may come at any time.
TEST_F(Talk, NobodyStandsBeforeWhatThePlayerHasToSee)
{
	constexpr std::string_view speaker = "renwu3-adapt", box = "window_title";
	const std::tuple<std::string_view, void (*)(), void (*)()> comers[] = {
		{box, [] { UIMessageBoxSgl::Open({.mTitle = "Leave?"}); }, &UIMessageBoxSgl::DestroyInstance},
		{box, [] { TuvoShowMessageSgl::Open({.mStrTitle = "Wake it?"}, {}); }, &TuvoShowMessageSgl::Hidden},
		{box, [] { UINewVersionSgl::Open("A new version is out", false); }, &UINewVersionSgl::Hidden},
		{"toast", [] { SampleTipsSgl::Open("No room"); }, &SampleTipsSgl::Hidden},
		{"spinner", [] { UINetTipsSgl::Show(); }, &UINetTipsSgl::Hidden}};
	Begin(Welcome);
	for (const auto &[picture, open, close] : comers) {
		open();
		player.Pass(2);
		Camera::CollectAll();
		const auto entries = player.Find("UICamera").Get<Camera>()->Shown().Entries();
		const auto inFront = std::ranges::find(entries | std::views::reverse, speaker, &DrawList::Shown::name).base();
		ASSERT_NE(inFront, entries.begin());
		EXPECT_NE(std::ranges::find(inFront, entries.end(), picture, &DrawList::Shown::name), entries.end()) << picture;
		close();
		player.Pass(0.3f);
	}
}

TEST_F(Talk, EndsOnceHoweverItGoes)
{
	struct Way {
		const char *what;
		std::function<void()> end;
	} ways[] = {
		{"tapped away",
			[this] {
				for (int i = 0; i < 4; i++) {
					player.Click({400, 600});
					player.Pass(0.6f);
				}
			}},
		{"skipped", [this] { player.Click("GuidePanel/Root/RoleDialog/Words/LeftTalk/Skip"); }},
		{"the overlay goes", [] { GuidePanelSgl::Hidden(); }},
		{"a finger comes in between", [] { GuidePanelSgl::Open()->PlayFingerClick(Vec3(0)); }},
		{"somebody else talks", [] { GuidePanelSgl::PlayRoleDialog(Unknown, {}); }},
	};
	for (const Way &way : ways) {
		SCOPED_TRACE(way.what);
		ends = 0;
		Begin(Welcome);
		EXPECT_TRUE(player.Sees("GuidePanel/Root/RoleDialog/Words/LeftTalk"));
		int opened = 0;
		UIRootCacheManager::OpenTask(enFuncName_FenroTask, [&opened] { opened++; });
		player.Pass(0.2f);
		EXPECT_EQ(opened, 0) << "windows wait";
		way.end();
		player.Pass(3);
		EXPECT_EQ(ends, 1);
		EXPECT_EQ(opened, 1);
		GuidePanelSgl::Hidden();
		player.Pass(0.1f);
	}
	Begin(Unknown);
	player.Pass(1.5f);
	EXPECT_EQ(ends, 2) << "who has nothing to say ends by himself";
	GuidePanelSgl::PlayRoleDialog(Welcome, [] { GuidePanelSgl::Open()->PlayFingerClick(Vec3(0)); });
	Begin(Unknown);
	player.Pass(1.5f);
	EXPECT_EQ(ends, 3) << "also when somebody points at something after the talk before";
}

TEST_F(Talk, OneThatFollowsRightAfterAnotherIsSeen)
{
	Begin(Unknown);
	ASSERT_TRUE(player.PassUntil([] { return !GuidePanelSgl::IsTalking(); }, 2));
	Begin(Welcome);
	EXPECT_TRUE(player.Sees("GuidePanel/Root/RoleDialog/Words/LeftTalk"));
	EXPECT_EQ(ends, 1);
}

TEST_F(Talk, ADoubleClickTurnsOnePage)
{
	Begin(Welcome);
	for (int i = 0; i < 3; i++) {
		player.Click({400, 600});
		player.Pass(0.1f);
	}
	player.Pass(3);
	EXPECT_EQ(ends, 0) << "its second line can still be read";
}

// What was opened while the connection was lost stays open, and the server is told. If the tasks of the day are of
// different days, those of the server count.
TEST_F(Talk, WhatIsOpenStaysOpen)
{
	ScriptedServer server;
	constexpr int Order = 1 << GuideFunctionOpen_Order, Market = 1 << GuideFunctionOpen_Market, Day = 0b11 << 8;
	EXPECT_EQ(OpenFunctions::TakeBits(Order | Day, Market), Order | Market);
	EXPECT_EQ(server.Sent(GSProto::CMD_UPDATE_GUIDESTEP).csUpdateGuideStep->iGuideStep, Order | Market);
	EXPECT_EQ(OpenFunctions::TakeBits(Order, Order | Day), Order | Day);
	EXPECT_TRUE(server.SentCommands().empty());
}

TEST_F(Talk, AHintLiesOnScreensOfAllShapes)
{
	for (const Vec2 size : {Vec2(1136, 640), Vec2(1024, 768), Vec2(1600, 720), Vec2(640, 1136)}) {
		ThisDevice().SetScreenSize(size);
		player.Pass(0.1f);
		GuidePanelSgl::Open()->PlaySampleTip({-0.978f, -0.459375f, 0}, 2);
		player.Pass(0.1f);
		const Object &tip = *FindObject("GuidePanel/SampleTip");
		const Ref<UIRoot> screen = tip.GetAbove<UIRoot>();
		const Rect place = screen->GetObject().ToLocal(tip, Widget::AreaOfAll(tip)), all = screen->ScreenArea();
		EXPECT_TRUE(place.left >= all.left - 1 && place.right <= all.right + 1) << size.x << " x " << size.y;
		GuidePanelSgl::Hidden();
	}
}
