#include "support/GuideRoad.h"

#include "board/BoardHints.h"
#include "board/BoardMoment.h"
#include "elements/Bubble.h"
#include "elements/FreeLayer.h"
#include "engine/input/Touches.h"
#include "garden/rules/Search.h"
#include "model/OpenFunctions.h"
#include "screens/home/FenroStaytunedScript.h"
#include "screens/home/PlaneAnimation.h"
#include "tilemap/CameraHandler.h"
#include "tutorial/ShownMove.h"

TEST_F(GuideRoad, WhoObeysComesToTheEndOfIt)
{
	takesPictures = true;
	ASSERT_TRUE(ObeyUntil([] { return bool(Overlay("Finger13")); }, 20)) << "the first drag";
	Walk([] {});
	EXPECT_GE(Level(), 5);
	EXPECT_TRUE(OpenFunctions::isFunctionOpen(GuideFunctionOpen_Market));
}

TEST_F(GuideRoad, WhoTapsNeedNotWaitForThePlane)
{
	ASSERT_TRUE(player.PassUntil([] { return PlaneAnimationFinishEvent::IsLanding(); }, 10));
	player.Click({400, 300});
	EXPECT_FALSE(homeScreen::IsOpening());
	EXPECT_EQ(Guide(), enGuide_GuideComposeShop);
}

TEST_F(GuideRoad, WhoMovesTheMouseWhileTheGameLoadsSeesTheOpeningFirst)
{
	Kill();
	Preferences::Close(); // a new player comes
	Notebook::Close();
	server.atFrameEnd = [x = 0.f]() mutable { Input::Pointer({x += 5, 300}); };
	Start();
	player.Pass(0.2f);
	EXPECT_TRUE(homeScreen::IsOpening());
}

TEST_F(GuideRoad, WhoClicksAboutBeforeSomebodyTalksIsAnswered)
{
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideComposeShop; }, 20));
	for (int i = 0; i < 4; i++) {
		player.Click({400, 300});
		player.Pass(1);
	}
	PlayFreely();
	EXPECT_TRUE(player.PassUntil([] { return bool(Overlay("RoleDialog")); }, 3)) << "he rests";
}

TEST_F(GuideRoad, WhoPlaysOnWithoutAPauseHasHisCounters)
{
	constexpr int shopPart = 201;
	const std::string level = "UILoginRoot/Panel/Container/TopLeft/PlayInfo";
	ASSERT_TRUE(player.PassUntil([] { return PlaneAnimationFinishEvent::IsLanding(); }, 10));
	const auto clickAbout = [this](int times) {
		for (int i = 0; i < times; i++) {
			player.Click({400, 300});
			player.Pass(1);
		}
	};
	clickAbout(3);
	ASSERT_FALSE(player.Sees(level));
	CombineThree(shopPart, Near({}, shopPart).at(0));
	clickAbout(6);
	EXPECT_TRUE(player.Sees(level)) << Steps();
}

TEST_F(GuideRoad, OnAnUprightScreenItIsAllInSight)
{
	constexpr int threePools = 103;
	ThisDevice().SetScreenSize({640, 1136});
	EXPECT_TRUE(ObeyUntil([] { return IsDone(threePools); }, 150)) << Steps();
}

TEST_F(GuideRoad, AWindowThatComesBeforeSomebodyTalksIsSeenFirst)
{
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideComposeShop; }, 20));
	FenroStaytunedScript::Open();
	player.Pass(4);
	EXPECT_FALSE(Overlay("RoleDialog"));
	UIRootCacheManager::DoClear();
	player.Pass(3);
	EXPECT_TRUE(Overlay("RoleDialog"));
}

TEST_F(GuideRoad, WhoTalksInBetweenDoesNotTakeTheHintAway)
{
	ASSERT_TRUE(ObeyUntil([] { return bool(Overlay("Finger13")); }, 20));
	GuidePanelSgl::PlayRoleDialog(1, {});
	player.Pass(0.3f);
	EXPECT_FALSE(Overlay("Finger13"));
	player.Click("GuidePanel/Root/RoleDialog/Words/LeftTalk/Skip");
	player.Pass(2);
	EXPECT_TRUE(Overlay("Finger13"));
}

TEST_F(GuideRoad, WhoHasHeardEnoughCanPlayAtOnce)
{
	constexpr int shopPart = 201;
	ASSERT_TRUE(ObeyUntil([] { return bool(Overlay("RoleDialog")); }, 20));
	player.Click("GuidePanel/Root/RoleDialog/Words/LeftTalk/Skip");
	player.Pass(0.4f);
	const Cell to = FreeCellInView();
	player.Drag(PlaceOf(Near({}, shopPart).at(0)), PlaceOf(to));
	player.Pass(0.1f);
	EXPECT_NE(board().At(to), 0) << Steps();
}

TEST_F(GuideRoad, WhoEnlargesTheWindowWhileSomebodyTalksSeesTheHintNext)
{
	ASSERT_TRUE(ObeyUntil([] { return bool(Overlay("RoleDialog")); }, 20));
	ThisDevice().SetScreenSize({1280, 720});
	player.Pass(1);
	player.Click("GuidePanel/Root/RoleDialog/Words/LeftTalk/Skip");
	player.Pass(3);
	EXPECT_FALSE(Overlay("RoleDialog"));
	EXPECT_TRUE(Overlay("Finger13"));
}

// Closed land answers a tap by pointing at magic sticks for a moment.
TEST_F(GuideRoad, WhoTapsTheCloudsInBetweenKeepsTheArrow)
{
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideMagicStickClick && !Arrows().empty(); }, 90));
	ASSERT_TRUE(BoardHints::GetInstance().FindBlockTarget("711"));
	player.Pass(3);
	EXPECT_EQ(Arrows().size(), 1u);
}

// The player has zoomed out while the plane came. Each of the first two tutorials zooms in by itself.
class AfterTheFirstLesson : public GuideRoad {
protected:
	void SetUp() override
	{
		ASSERT_TRUE(player.PassUntil([] { return PlaneAnimationFinishEvent::IsLanding(); }, 10));
		boardView::View()->ZoomCamera(-10, 1, {400, 300});
		own = Size();
		ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideComposeShop; }, 20));
		ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideMax; }, 60)) << Steps();
		ASSERT_LT(Size(), own);
	}
	static float Size() { return TileMapEditorManager::instance->EditCamera()->orthographicSize; }
	float own = 0;
};

TEST_F(AfterTheFirstLesson, TheViewStaysNearUntilTheNextOne)
{
	const float near = Size();
	float farthest = 0;
	const auto hasNextBegun = [&] {
		farthest = std::max(farthest, Size());
		return Guide() == enGuide_GuideComposeShell;
	};
	GuidePanelSgl::PlayRoleDialog(1, {});
	EXPECT_FALSE(player.PassUntil(hasNextBegun, 15)) << "he reads slowly";
	player.Click("GuidePanel/Root/RoleDialog/Words/LeftTalk/Skip");
	EXPECT_TRUE(player.PassUntil(hasNextBegun, 10));
	EXPECT_EQ(farthest, near);
}

TEST_F(AfterTheFirstLesson, WhoPlaysOnKeepsHisView)
{
	const float near = Size();
	for (int i = 0; i < 15; i++) {
		player.Click(PlaceOf(FreeCellInView()));
		player.Pass(1);
	}
	EXPECT_EQ(Guide(), enGuide_GuideMax) << "the next one waits until he pauses";
	EXPECT_EQ(Size(), near);
}

TEST_F(AfterTheFirstLesson, WhoTurnsTheWheelToLookRoundKeepsHisView)
{
	for (int i = 0; i < 10; i++) {
		Input::Wheel(i % 2 ? 1 : -1);
		player.Pass(1);
	}
	EXPECT_EQ(Guide(), enGuide_GuideMax);
}

// Land opens or heals. A lesson that began meanwhile would move the view away.
TEST_F(AfterTheFirstLesson, TheNextOneWaitsUntilNewLandHasBeenShown)
{
	{
		const HeldTasks untilItIsSeen;
		player.Pass(6);
		EXPECT_EQ(Guide(), enGuide_GuideMax);
	}
	EXPECT_TRUE(player.PassUntil([] { return Guide() == enGuide_GuideComposeShell; }, 6)) << Steps();
}

// The next lessons are about a jar of sunshine and a splinter, both out of sight.
struct FifthLevel : GuideRoad {
	FifthLevel() : GuideRoad(5) {}
};

TEST_F(FifthLevel, WhoBeginsToPlayAtOnceKeepsHisView)
{
	for (int i = 0; i < 15; i++) {
		player.Click({700, 40});
		player.Pass(1);
		ASSERT_EQ(Guide(), enGuide_GuideMax) << i;
	}
	EXPECT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideTreatment; }, 30)) << "he takes his present, and rests";
}

TEST_F(FifthLevel, WhoFindsASplinterIsToldWhatItIsForBeforeAnotherLessonGoesOn)
{
	constexpr int splinter = 733;
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideTreatment && !Arrows().empty(); }, 30)) << Steps();
	LookAt(TileMapEditorManager::instance->Elements()->GetBlock(CellsOf(board(), splinter).at(0)));
	Tell(EVENT_MAP_FOUND_NEW_BLOCK, splinter);
	EXPECT_TRUE(player.PassUntil([] { return Guide() == enGuide_GuideComposeMagicCrystal; }, 5)) << Steps();
}

TEST_F(FifthLevel, WhoSeesASplinterIsToldOnceWhatItIsFor)
{
	constexpr int splinter = 733;
	player.Pass(1);
	ASSERT_TRUE(ObeyUntil([] { return !IsWindowOpen(); }, 10)) << "he takes the present of the day";
	GuideManager::GetInstance().ReMoveGuideClient(enGuide_GuideTreatment, false); // nothing else is due
	player.Pass(3);
	LookAt(TileMapEditorManager::instance->Elements()->GetBlock(CellsOf(board(), splinter).at(0)));
	ASSERT_TRUE(player.PassUntil([] { return bool(Overlay("RoleDialog")); }, 10)) << Steps();
	ASSERT_TRUE(ObeyUntil([] { return bool(Overlay("Finger13")); }, 40)) << Steps();
	PlayFreely();
	EXPECT_FALSE(Overlay("RoleDialog")) << Steps();
}

// The tutorial looks for the next hint while a pot still slides to its place.
TEST_F(GuideRoad, WhoMovesAPotAboutIsStillShownWhatToDoWithIt)
{
	constexpr int pot = 851;
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideComposeShell && Overlay("Finger13"); }, 60)) << Steps();
	const Cell home = Near({}, pot).at(0), away = FreeCellInView();
	for (int i = 0; i < 30; i++) {
		player.Drag(PlaceOf(i % 2 ? away : home), PlaceOf(i % 2 ? home : away));
		player.Pass(0.07f);
	}
	EXPECT_EQ(Guide(), enGuide_GuideComposeShell) << Steps();
	EXPECT_TRUE(player.PassUntil([] { return bool(Overlay("Finger13")); }, 15)) << Steps();
	PlayFreely();
}

// The number of magic sticks that the land needs is in view, not behind the counters.
TEST_F(GuideRoad, WhoGetsMagicSticksSeesWhatTheyAreFor)
{
	constexpr Rect belowCounters{0, 0.1f, 1, 0.87f};
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideMagicStickClick && !Arrows().empty(); }, 90));
	const auto counts = TileMapEditorManager::instance->UnlockRoot()->FindAllInTree("Count");
	EXPECT_TRUE(std::ranges::any_of(counts, [&](const Ref<Object> &count) {
		const Ref<Camera> view = TileMapEditorManager::instance->EditCamera();
		return count->IsActiveInHierarchy() && belowCounters.Contains(Vec2(view->WorldToViewport(count->Position())));
	}));
	EXPECT_TRUE(ShownMove::Show(0)) << "an arrow keeps nobody from asking how something else is done";
}

TEST_F(GuideRoad, TheBeesFindAMomentToTalkToWhoeverPlaysOn)
{
	constexpr int seedling = 601;
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideOpenCloud && Overlay("Finger2"); }, 150)) << Steps();
	Obey();
	const Cell home = Near({}, seedling).at(0), away = FreeCellInView();
	for (int i = 0; i < 6 && !Overlay("RoleDialog"); i++) {
		player.Drag(PlaceOf(i % 2 ? away : home), PlaceOf(i % 2 ? home : away));
		player.Pass(0.45f);
	}
	EXPECT_TRUE(Overlay("RoleDialog"));
}

// The player taps a pool before an arrow points at one, and reads in its panel what it takes.
TEST_F(GuideRoad, WhoeverIsQuickerThanALessonKeepsWhatHeHasOpened)
{
	constexpr int firstLand = 102, pool = 1901;
	ASSERT_TRUE(ObeyUntil([] { return IsDone(firstLand) && Overlay("RoleDialog"); }, 150)) << Steps();
	ASSERT_TRUE(ObeyUntil([] { return !Overlay("RoleDialog") && Guide() == enGuide_GuideMax; }, 20)) << Steps();
	const Cell place = board().Find(FindOpenOrIsotope(board(), pool))->area.anchor;
	LookAt(TileMapEditorManager::instance->Elements()->GetBlock(place));
	player.Click(PlaceOf(place));
	player.Pass(6);
	ASSERT_TRUE(OpenPanel());
	Obey(); // the player presses the button of the panel
	EXPECT_TRUE(player.PassUntil([] { return Guide() == enGuide_GuideCleanUpPools && !Arrows().empty(); }, 30));
}

// There are more pools than the task asks for. While a bee works, arrows point at the others.
TEST_F(GuideRoad, ArrowsGoWithTheirTask)
{
	constexpr int threeMorePools = 113;
	const auto isDone = [] { return Progress(threeMorePools) >= 3; };
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideCleanUpPools2; }, 300)) << Steps();
	for (int i = 0; i < 10 && !isDone(); i++) {
		ASSERT_TRUE(player.PassUntil([] { return !Arrows().empty(); }, 30)) << Steps();
		Obey();
		player.Pass(0.5f);
		Obey();
		player.PassUntil(isDone, 12);
		EXPECT_TRUE(isDone() || !Arrows().empty()) << "he may be about to tap there when the bee is ready";
	}
	ASSERT_TRUE(isDone());
	player.Pass(0.3f);
	EXPECT_TRUE(Arrows().empty());
}

// The player watches the bee at the last pool that the task asks for. Two more pools lie out of sight.
TEST_F(GuideRoad, OnASlowLineTheViewStaysWithTheLastBee)
{
	constexpr int threeMorePools = 113, last = 1913, lily = 1931;
	const auto view = [] { return TileMapEditorManager::instance->EditCamera()->GetObject().Position(); };
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideCleanUpPools2; }, 300)) << Steps();
	server->DelayAnswers(1500);
	Vec3 seen(0);
	for (int pool : {1916, 1919, last}) {
		const Cell place = board().Find(FindOpenOrIsotope(board(), pool))->area.anchor;
		LookAt(TileMapEditorManager::instance->Elements()->GetBlock(place));
		player.Click(PlaceOf(place));
		player.Pass(0.5f);
		Obey();
		if (pool == last)
			boardView::View()->Show(Vec2(0, 0.2f));
		player.Pass(1);
		seen = view();
		ASSERT_TRUE(player.PassUntil([&] { return At(place) == lily; }, 12)) << Steps();
	}
	player.Pass(5);
	EXPECT_TRUE(IsDone(threeMorePools));
	EXPECT_EQ(view(), seen);
	EXPECT_TRUE(Arrows().empty());
}

// The player has the magic sticks for new land, but still drags one element after the other.
TEST_F(GuideRoad, NewLandIsShownWhenThePlayerIsNoLongerBusy)
{
	constexpr int sticks = 711, basket = 2901, enough = 5;
	ASSERT_TRUE(ObeyUntil(
		[this] {
			return Guide() == enGuide_GuideOpenCloudLevel3 && Near({}, sticks).empty() && Near({}, basket).empty();
		},
		300))
		<< Steps();
	GainProperty(eP_MagicStick, enough, {});
	const auto size = [] { return TileMapEditorManager::instance->EditCamera()->orthographicSize; };
	const float before = size();
	for (int i = 0; i < 5; i++) {
		PlayFreely();
		player.Pass(1);
		EXPECT_EQ(size(), before);
	}
	ASSERT_TRUE(ShownMove::Show(0));
	player.Pass(6);
	EXPECT_EQ(size(), before) << "the player looks at what he has asked for";
	player.Click(PlaceOf({22, 22}));
	EXPECT_TRUE(player.PassUntil([] { return bool(Overlay("Finger")); }, 15)) << Steps();
}

// Another part of the garden is in view by then, and the button of the land is out of it.
TEST_F(GuideRoad, WhoHasLookedElsewhereForAnAnswerIsTakenBackToTheNewLand)
{
	constexpr int moreLand = 106;
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideOpenCloudLevel3 && Overlay("Finger"); }, 300)) << Steps();
	ASSERT_TRUE(ShownMove::Show(0));
	boardView::View()->Show(Vec2(0, -1.5f));
	player.Pass(1);
	player.Click({400, 300});
	ASSERT_TRUE(player.PassUntil([] { return bool(Overlay("Finger")); }, 15)) << Steps();
	player.Pass(1);
	Obey();
	EXPECT_TRUE(player.PassUntil([] { return IsDone(moreLand); }, 5)) << Steps();
}

TEST_F(GuideRoad, WhileTheFirstLandOpensThePlayerCanCarryThings)
{
	constexpr int seedling = 601;
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideOpenCloud && Overlay("Finger2"); }, 90)) << Steps();
	Obey();
	player.Pass(0.5f);
	const Cell to = FreeCellInView();
	player.Drag(PlaceOf(Near({}, seedling).at(0)), PlaceOf(to));
	player.Pass(0.5f);
	EXPECT_EQ(At(to), seedling);
}

// The bees have introduced themselves long before the task is done.
TEST_F(GuideRoad, OnASlowLineTheLessonAboutTheFirstLandEndsWithTheBees)
{
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideOpenCloud && Overlay("Finger2"); }, 90)) << Steps();
	server->DelayAnswers(5000);
	EXPECT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideMax; }, 12)) << Steps();
	PlayFreely();
}

// When the server answers slowly, the task is done only after its tutorial has ended.
TEST_F(GuideRoad, OnASlowLineTheNextLessonComes)
{
	constexpr int largeDrop = 104;
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideCompoundWaterdroplets; }, 300)) << Steps();
	Kill();
	Start();
	server->DelayAnswers(1500);
	ASSERT_TRUE(ObeyUntil([] { return IsDone(largeDrop); }, 90)) << Steps();
	EXPECT_TRUE(player.PassUntil([] { return Guide() == enGuide_GuideCleanUpPools2; }, 60)) << Steps();
}

// After the connection was lost, the game loads the board again. For a moment it does not know the player's level and
// magic sticks.
TEST_F(GuideRoad, WhoeverLosesTheLineIsStillLed)
{
	const auto loseLine = [this] {
		server->CutConnections();
		player.Pass(2);
	};
	ASSERT_TRUE(player.PassUntil([] { return bool(Overlay("RoleDialog")); }, 20));
	loseLine();
	ASSERT_TRUE(ObeyUntil([] { return !Overlay("RoleDialog"); }, 20));
	player.Pass(2);
	EXPECT_TRUE(Overlay("Finger13")) << Steps();
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideMagicStickClick && !Arrows().empty(); }, 90));
	loseLine();
	EXPECT_EQ(Arrows().size(), 1u) << Steps();
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideOpenCloud; }, 20)) << Steps();
	server->HoldAnswers(GSProto::CMD_QUERY_ASSETS);
	loseLine();
	Obey();
	player.Pass(1);
	server->ReleaseAnswers();
	player.Pass(2);
	EXPECT_TRUE(Overlay("Finger2")) << "his tap came too early to open anything" << Steps();
	ASSERT_TRUE(ObeyUntil([] { return bool(OpenPanel()); }, 60)) << Steps();
	loseLine();
	EXPECT_EQ(Arrows().size(), 3u) << Steps();
}

// The lesson waits for him to rest. Meanwhile the game does not know that he has the magic sticks.
TEST_F(GuideRoad, WhoeverLosesTheLineBeforeNewLandIsShownSeesItAfterThat)
{
	constexpr int enough = 5;
	ASSERT_TRUE(ObeyUntil(
		[] {
			return Guide() == enGuide_GuideOpenCloudLevel3 && BoardCounters::GetInstance().Get(eP_MagicStick) >= enough;
		},
		300))
		<< Steps();
	server->HoldAnswers(GSProto::CMD_QUERY_ASSETS);
	server->CutConnections();
	player.Pass(10);
	server->ReleaseAnswers();
	EXPECT_TRUE(player.PassUntil([] { return bool(Overlay("Finger")); }, 20)) << Steps();
}

// At every third step the program is killed.
TEST_F(GuideRoad, WhoeverIsInterruptedGoesOn)
{
	int step = 0;
	Walk([&] {
		if (step++ % 3)
			return;
		player.Pass(0.3f);
		Kill();
		Start();
	});
}

TEST_F(GuideRoad, TheFingerAtTheChestDoesNotStayBehindWhenItIsCarriedAway)
{
	constexpr int chest = 1800;
	const auto isShown = [] { return bool(Overlay("Finger3")); };
	ASSERT_TRUE(ObeyUntil([&] { return Guide() == enGuide_GuideOpenChest && isShown(); }, 600)) << Steps();
	player.Pass(1);
	for (int i = 0; i < 2; i++) { // the first one is in vain, as he is to tap it
		player.Drag(PlaceOf(Near({}, chest).at(0)), PlaceOf(FreeCellInView()));
		player.Pass(1);
	}
	EXPECT_FALSE(isShown());
	EXPECT_EQ(Arrows().size(), 1u) << "it goes along";

	GuidePanelSgl::Hidden(); // as when a note comes
	ASSERT_TRUE(player.PassUntil(isShown, 5)) << Steps();
	const Cell to = FreeCellInView();
	player.Drag(PlaceOf(Near({}, chest).at(0)), PlaceOf(to));
	player.Pass(1);
	EXPECT_EQ(At(to), chest) << "he has tried it in vain before";
}

TEST_F(GuideRoad, InTheMarketTheFingerPointsAtTheFreeChestAlone)
{
	constexpr int chest = 1800;
	const auto isShown = [] { return bool(Overlay("Finger2")); };
	const auto open = [this](const std::string &tab) {
		player.Click("FenroMarket/Root/Bottom/MaketTab/" + tab);
		player.Pass(1);
	};
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideSuperFenro; }, 500)) << Steps();
	for (Cell cell : CellsOf(board(), chest)) // then he fetches one in the market
		TileMapEditorManager::instance->Elements()->RemoveBlockAt(cell);
	ASSERT_TRUE(ObeyUntil([&] { return player.Sees("FenroMarket") && isShown(); }, 100)) << Steps();
	open("Tab1");
	EXPECT_FALSE(isShown()) << "it would point at something that costs diamonds";
	open("Tab4");
	EXPECT_TRUE(isShown());

	ASSERT_TRUE(ObeyUntil([&] { return !Near({}, chest).empty(); }, 30)) << Steps();
	player.Click("UILoginRoot/Panel/Container/BottomRight/Market");
	player.Pass(2);
	const int gold = BoardCounters::GetInstance().Get(eP_Gold);
	player.Click({474, 278}); // the star's price
	player.Pass(3);
	EXPECT_LT(BoardCounters::GetInstance().Get(eP_Gold), gold);
	EXPECT_TRUE(player.Sees("FenroMarket")) << "only the first purchase takes him back to the garden";
	EXPECT_TRUE(player.Sees("UILoginRoot/PanelBubbles/Bubbles")) << "he sees what he has bought";
	open("Tab1");
	EXPECT_EQ(Guide(), enGuide_GuideOpenChest) << "the chest still waits there";
}

// The tutorial of the chest ends some seconds after the chest has opened.
TEST_F(GuideRoad, WhoeverLeavesWhileTheChestOpensKeepsTheMarket)
{
	constexpr int chest = 110;
	ASSERT_TRUE(ObeyUntil([] { return Progress(chest) > 0; }, 500)) << Steps();
	player.Pass(0.5f);
	Kill();
	Start();
	EXPECT_TRUE(player.PassUntil([] { return OpenFunctions::isFunctionOpen(GuideFunctionOpen_Market); }, 10));
}

// The pot is ripe while the bees still wait for the pools. The tutorial about the shop comes after that.
TEST_F(GuideRoad, WhoHasPickedTheBerriesBeforeSeesThemAll)
{
	constexpr int pot = 854, bowl = 855, berries = 3;
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideCleanUpPools; }, 150)) << Steps();
	const Cell place = Near({}, pot).at(0);
	LookAt(TileMapEditorManager::instance->Elements()->GetBlock(place));
	player.Click(PlaceOf(place));
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideMakeOrder && !Arrows().empty(); }, 90)) << Steps();
	player.Pass(2);
	Save("berries");
	EXPECT_EQ(Arrows().size(), berries) << Steps();
	for (int left = berries; left > 0; left--) {
		EXPECT_EQ(Arrows().size(), left) << "the view leaves only when all are picked" << Steps();
		Obey();
		player.Pass(3);
		onBoardMoment.Raise(BoardMoment::PanelClosed); // the player has looked at something else in between
		player.Pass(0.5f);
	}
	EXPECT_TRUE(Near({}, bowl).empty());
	EXPECT_FALSE(IsWindowOpen()) << "no tap has met the shop";
	EXPECT_EQ(Arrows().size(), 1u) << "now the shop is shown";
}

// Two seconds after each berry, the lesson points at the others again.
TEST_F(GuideRoad, WhoAsksRightAfterABerryDoesNotKeepTheHand)
{
	constexpr int bowl = 855, berries = 3;
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideMakeOrder && Arrows().size() == berries; }, 150));
	player.Pass(1);
	Obey();
	ASSERT_TRUE(ShownMove::Show(0));
	player.Pass(3);
	EXPECT_TRUE(Overlay("Finger13"));
	const Cell next = Near({}, bowl).at(0);
	LookAt(TileMapEditorManager::instance->Elements()->GetBlock(next));
	player.Click(PlaceOf(next));
	player.Pass(0.3f);
	EXPECT_FALSE(Overlay("Finger13")) << Steps();
}

TEST_F(GuideRoad, WhoMovesTheViewAsTheShopIsToBeShownSeesItAfterARest)
{
	constexpr int bowl = 855, berries = 3;
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideMakeOrder && Arrows().size() == berries; }, 150));
	player.Pass(1);
	ASSERT_TRUE(ObeyUntil([this] { return Near({}, bowl).empty(); }, 10)) << Steps();
	const Vec2 ground = PlaceOf(FreeCellInView());
	player.Press(ground);
	player.MoveTo(ground + Vec2(60, 0), 60);
	player.Release();
	EXPECT_TRUE(player.PassUntil([] { return !Arrows().empty(); }, 15)) << Steps();
}

TEST_F(GuideRoad, WhoStillSeesWhatIsPointedAtKeepsHisView)
{
	const auto view = [] { return TileMapEditorManager::instance->EditCamera()->GetObject().Position(); };
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideMakeOrder && !Arrows().empty(); }, 250)) << Steps();
	player.Pass(1);
	const Vec2 ground = PlaceOf(FreeCellInView());
	player.Drag(ground, ground + Vec2(80, 30));
	player.Pass(1);
	const Vec3 seen = view();
	player.Pass(12);
	EXPECT_EQ(view(), seen);
}

TEST_F(GuideRoad, WhoLooksElsewhereInAStepIsTakenBackOnce)
{
	const auto isPointedAt = [] { return !Arrows().empty(); };
	const auto lookElsewhere = [&] {
		for (int i = 0; i < 5 && isPointedAt(); i++) {
			const Vec2 ground = PlaceOf(FreeCellInView());
			player.Drag(ground, ground + Vec2(-300, 0));
			player.Pass(0.5f);
		}
	};
	ASSERT_TRUE(ObeyUntil([&] { return Guide() == enGuide_GuideMakeOrder && isPointedAt(); }, 250)) << Steps();
	lookElsewhere();
	ASSERT_FALSE(isPointedAt());
	EXPECT_TRUE(player.PassUntil(isPointedAt, 15));
	lookElsewhere();
	EXPECT_FALSE(player.PassUntil(isPointedAt, 15)) << "he wants to stay there";
}

TEST_F(GuideRoad, WhoHasAskedWhileABeeWorksIsLedOnWhenItIsDone)
{
	constexpr int lily = 1931;
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideCleanUpPools && OpenPanel(); }, 150)) << Steps();
	ASSERT_TRUE(Obey()) << "the bee begins";
	player.Pass(1);
	ASSERT_TRUE(ShownMove::Show(0));
	ASSERT_TRUE(player.PassUntil([this] { return !Near({}, lily).empty(); }, 20));
	player.Pass(1);
	EXPECT_FALSE(Arrows().empty()) << Steps();
}

// He has thrown the pot with the berries away, and others grow.
TEST_F(GuideRoad, WhoHasNoBerriesForTheFirstOrderIsShownHowToGrowThem)
{
	constexpr int firstOrder = 105, leafyPot = 853, ripePot = 854;
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideCleanUpPools; }, 150)) << Steps();
	const Ref<TileMapEdit> blocks = TileMapEditorManager::instance->Elements();
	const Cell place = Near({}, ripePot).at(0);
	blocks->RemoveBlockAt(place);
	for (int i = 0; i < 3; i++)
		blocks->CreateBlockNear(place, leafyPot);
	EXPECT_TRUE(ObeyUntil([] { return IsDone(firstOrder); }, 200)) << Steps();
}

// While the order was made, the arrow stood over another element.
TEST_F(GuideRoad, AnOrderThatHasBecomeReadyIsPointedAt)
{
	constexpr int busyShop = 217, readyShop = 218;
	const auto stands = [this](int element) { return !Near({}, element).empty(); };
	ASSERT_TRUE(ObeyUntil([&] { return stands(busyShop); }, 250)) << Steps();
	player.Pass(2);
	player.Click("FenroOrder/Root/Frame/Close");
	ASSERT_TRUE(player.PassUntil([&] { return stands(readyShop); }, 40)) << Steps();
	player.Pass(2);
	EXPECT_EQ(Arrows().size(), 1u) << Steps();
}

TEST_F(GuideRoad, ATapOnTheShopBringsTheFirstCustomerAtOnce)
{
	constexpr int firstOrder = 105, shop = 216;
	ASSERT_TRUE(ObeyUntil([] { return homeScreen::HasTask(firstOrder); }, 250)) << Steps();
	ASSERT_TRUE(ObeyUntil([] { return !IsWindowOpen(); }, 10));
	const Cell place = Near({}, shop).at(0);
	LookAt(TileMapEditorManager::instance->Elements()->GetBlock(place));
	ASSERT_EQ(Guide(), enGuide_GuideMax) << "the lesson waits for a pause";
	player.Click(PlaceOf(place));
	player.Pass(0.1f);
	EXPECT_EQ(Guide(), enGuide_GuideMakeOrder);
}

// He has no berries left, and presses each button before the finger points at it.
TEST_F(GuideRoad, WhoeverIsQuickerThanTheFingerInTheShopLeavesNoneBehind)
{
	constexpr int shop = 216, ripePot = 854;
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideMakeOrder; }, 250)) << Steps();
	TileMapEditorManager::instance->Elements()->RemoveBlockAt(Near({}, ripePot).at(0));
	player.Pass(3);
	player.Click(PlaceOf(Near({}, shop).at(0)));
	for (const char *button : {"FenroOrder/Root/Frame/Make", "MaterialMessageBox/Root/Frame/Find"}) {
		player.Pass(0.32f);
		player.Click(button);
	}
	player.Pass(2);
	EXPECT_FALSE(Overlay("Finger")) << Steps();
}

TEST_F(GuideRoad, WhileNewLandClearsNothingTakesTheViewAway)
{
	const auto view = [] { return TileMapEditorManager::instance->EditCamera()->GetObject().Position(); };
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideMakeOrder && !Arrows().empty(); }, 250)) << Steps();
	player.Pass(1);
	boardView::View()->Show(Vec2(0, 1.5f));
	player.Pass(1);
	ASSERT_TRUE(Arrows().empty()) << "what the lesson points at is out of sight";
	const Vec3 seen = view();
	{
		const HeldTasks untilItIsSeen;
		onBoardMoment.Raise(BoardMoment::PanelClosed); // as the player has tapped the button of the land
		player.Pass(3);
		EXPECT_EQ(view(), seen);
	}
	EXPECT_TRUE(player.PassUntil([] { return !Arrows().empty(); }, 15)) << Steps();
}

// The player is paid when he taps the goods, which stand beside the shop now.
TEST_F(GuideRoad, WhoHasServedTheFirstCustomerIsToldHowToGetPaid)
{
	constexpr int wreath = 901;
	ASSERT_TRUE(ObeyUntil([this] { return !Near({}, wreath).empty(); }, 250)) << Steps();
	ASSERT_TRUE(player.PassUntil([] { return bool(Overlay("RoleDialog")); }, 10)) << Steps();
	player.Pass(1);
	Save("wreath");
	Obey();
	EXPECT_TRUE(player.PassUntil([] { return Level() == 3; }, 10)) << "then comes what the task brings";
	constexpr float usualSize = 5.5f;
	EXPECT_TRUE(
		ObeyUntil([] { return TileMapEditorManager::instance->EditCamera()->orthographicSize == usualSize; }, 20))
		<< "the first lessons are over, and he sees more";
}

// The lesson begins with a narrow view, which does not show the drop that was carried away.
TEST_F(GuideRoad, WhoHasCarriedADropAwayIsShownHowToCombineAllFive)
{
	constexpr int newLand = 157, drop = 1109, fiveAtOnce = 112;
	constexpr Cell away{22, 22};
	ASSERT_TRUE(ObeyUntil([] { return IsDone(newLand); }, 500)) << Steps();
	boardView::View()->ZoomCamera(-10, 1, {400, 300});
	player.Drag(PlaceOf(CellsOf(board(), drop).at(0)), PlaceOf(away)); // one of the four that touch
	for (int move = 0; move < 2; move++) {
		ASSERT_TRUE(player.PassUntil([] { return bool(Overlay("Finger13")); }, 20)) << Steps();
		player.Pass(1);
		const Ref<Object> pointer = Overlay("Finger13")->Find("SpriteClick");
		const Vec3 start = pointer->ToWorld(pointer->Find("Hand")->Get<PositionTween>()->from);
		EXPECT_TRUE(ThisDevice().SafeArea().Contains(OnScreen(start))) << "nobody sees what to drag";
		Obey();
		player.Pass(1);
	}
	EXPECT_TRUE(IsDone(fiveAtOnce)) << Steps();
}

TEST_F(GuideRoad, WhoHasCombinedTheDropsBeforeIsShownFiveOthers)
{
	constexpr int newLand = 157, drop = 1109, fiveAtOnce = 112;
	ASSERT_TRUE(ObeyUntil([] { return IsDone(newLand); }, 500)) << Steps();
	const std::vector<Cell> drops = CellsOf(board(), drop);
	player.Drag(PlaceOf(drops.at(0)), PlaceOf(drops.at(1)));
	EXPECT_TRUE(player.PassUntil([] { return bool(Overlay("Finger13")); }, 20)) << Steps();
	EXPECT_TRUE(ObeyUntil([] { return IsDone(fiveAtOnce); }, 20)) << Steps();
}

TEST_F(GuideRoad, WhoPlaysOnInTheLessonAboutFiveKeepsHisViewAndHisHands)
{
	constexpr int newLand = 157;
	constexpr Cell fifthDrop{17, 18}, outOfSight{22, 22};
	ASSERT_TRUE(ObeyUntil([] { return IsDone(newLand); }, 500)) << Steps();
	boardView::View()->ZoomCamera(-10, 1, {400, 300});
	player.Drag(PlaceOf(fifthDrop), PlaceOf(outOfSight));
	ASSERT_TRUE(player.PassUntil([] { return Guide() == enGuide_GuideSuperFenro; }, 20)) << Steps();
	player.Pass(2);
	const Vec2 before = PlaceOf(fifthDrop);
	for (int i = 0; i < 5; i++) {
		player.Click({400, 300});
		player.Pass(1.5f);
	}
	EXPECT_EQ(PlaceOf(fifthDrop), before) << "the view goes there when he rests";
	PlayFreely();
	EXPECT_TRUE(player.PassUntil([] { return bool(Overlay("Finger13")); }, 15)) << "he rests";
}

TEST_F(GuideRoad, WhoRemovesWhatTheHandCarriesIsShownSomethingElse)
{
	constexpr int newLand = 157, drop = 1109, fiveAtOnce = 112;
	ASSERT_TRUE(ObeyUntil([] { return IsDone(newLand); }, 500)) << Steps();
	ASSERT_TRUE(player.PassUntil([] { return bool(Overlay("Finger13")); }, 20)) << Steps();
	for (Cell cell : CellsOf(board(), drop))
		TileMapEditorManager::instance->Elements()->RemoveBlockAt(cell);
	player.Pass(0.3f);
	EXPECT_FALSE(Overlay("Finger13"));
	EXPECT_TRUE(ObeyUntil([] { return IsDone(fiveAtOnce); }, 30)) << Steps();
}

// After five minutes in the background, the game starts again from the logo.
TEST_F(GuideRoad, WhoeverWasAwayForLongIsShownItAgain)
{
	constexpr int FiveMinutes = 300;
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideMakeOrder && !Arrows().empty(); }, 250)) << Steps();
	World::SetPaused(true);
	DateTime::PassSleep(FiveMinutes);
	server.PassTime(FiveMinutes);
	World::SetPaused(false);
	player.Pass(1);
	ASSERT_TRUE(player.PassUntil([] { return TileMapEditorManager::instance && BoardStands(); }));
	EXPECT_TRUE(player.PassUntil([] { return !Arrows().empty(); }, 30)) << Steps();
	EXPECT_FALSE(FindObject("BoardHints")) << "the board has its own, and each would show an arrow";
	DateTime::SetClock();
}

// The player does nothing for 15 seconds in each tutorial, except for talks and windows, and then plays as he likes. In
// the end he looks at another part of the garden, and rests there.
TEST_F(GuideRoad, WhoIgnoresTheFingersCanPlay)
{
	int guide = enGuide_GuideMax, lookedAway = 0;
	const auto ground = [] {
		Vec2 pixel(200, 150);
		while (HitBoard(pixel).kind != BoardHit::Ground && pixel.x < 900)
			pixel += Vec2(25, 10);
		return pixel;
	};
	Walk([&] {
		if (std::exchange(guide, Guide()) == Guide() || Guide() == enGuide_GuideMax)
			return;
		SCOPED_TRACE("tutorial " + std::to_string(guide));
		for (int i = 0; i < 30; i++) {
			if (Overlay("RoleDialog") || IsWindowOpen())
				Obey();
			player.Pass(0.5f);
		}
		if (Guide() == enGuide_GuideMax)
			return;
		PlayFreely();
		if (!player.PassUntil(&PointsAtSomething, 5))
			return; // the tutorial waits for magic sticks
		for (const Vec2 way : {Vec2(300, 0), {0, 250}, {-300, 0}, {0, -250}})
			for (int i = 0; i < 5 && PointsAtSomething(); i++) {
				const Vec2 start = ground();
				player.Drag(start, start + way);
				player.Pass(0.5f);
			}
		lookedAway += !PointsAtSomething(); // a finger at a button of the home screen stays in view
		EXPECT_TRUE(player.PassUntil(&PointsAtSomething, 15)) << Steps();
	});
	EXPECT_GE(lookedAway, 8);
}

// An arrow points at something to be tapped.
TEST_F(GuideRoad, WhoeverWouldRatherDragSomethingIsHeardTheSecondTime)
{
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideOpenCloudLevel3 && !Arrows().empty(); }, 300)) << Steps();
	const std::vector<PieceId> pieces = board().Pieces();
	const auto piece = std::ranges::find_if(
		pieces, [this](PieceId one) { return board().CanPickUp(one) && IsInView(board().Find(one)->area.anchor); });
	ASSERT_NE(piece, pieces.end());
	const Cell from = board().Find(*piece)->area.anchor, to = FreeCellInView();
	player.Drag(PlaceOf(from), PlaceOf(to));
	player.Pass(0.7f);
	EXPECT_EQ(board().At(from), *piece);
	player.Press(PlaceOf(from));
	player.MoveTo(PlaceOf(from) + Vec2(20, 0));
	GuideManager::GuideJumpStep(Guide(), 1); // as when a note has closed the overlay
	player.MoveTo(PlaceOf(to));
	player.Release();
	player.Pass(0.7f);
	EXPECT_EQ(board().At(to), *piece) << "nothing is taken out of his hand";
	PlayFreely();
}

// The board takes only taps then. A bubble is tapped, too.
TEST_F(GuideRoad, WhileAnArrowPointsWhoeverOpensABubbleOrAsksForAMoveIsHeardAtOnce)
{
	constexpr int seedling = 601;
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideOpenCloudLevel3 && !Arrows().empty(); }, 300)) << Steps();
	const Vec3 place = boardView::PlaceOf(board().GetLand(), FreeCellInView());
	const Ref<Bubble> bubble = FreeLayer::GetInstance().AddBubble(eAI_ElementBubble, 0, {seedling}, place);
	player.Pass(0.5f);
	player.Click(OnScreen(bubble->GetObject().Position(), "Bubble"));
	player.Pass(1);
	EXPECT_FALSE(bubble);

	ASSERT_TRUE(ShownMove::Show(0));
	player.Pass(1.5f);
	const std::size_t count = board().Pieces().size();
	Obey();
	player.Pass(1);
	EXPECT_LT(board().Pieces().size(), count) << "it combines";
}

// The map is loaded again when the meal of the turtle is made, and once more when the player has tapped the meal.
TEST_F(GuideRoad, OnTheIslandATurtleIsFed)
{
	constexpr Cell turtle{2, 38};
	constexpr int Happy = 1281, Bait = 7933;
	takesPictures = true;
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideComposeShell; }, 60)) << Steps();
	TileMapEditorManager::LoadSceneSync(eMM_Instancing1);
	EXPECT_TRUE(player.PassUntil([] { return Guide() == enGuide_GuideCompoundBait; }, 4))
		<< "nobody else greets him first";
	ASSERT_TRUE(ObeyUntil([] { return bool(Overlay("Finger13")); }, 20)) << Steps();
	EXPECT_FALSE(player.Sees("UILoginRoot/Panel/Container"));
	player.Drag(PlaceOf(Near({}, Bait).at(0)), PlaceOf(FreeCellInView()));
	player.Pass(1);
	EXPECT_TRUE(player.Sees("UILoginRoot/Panel/Container")) << "he need not follow, and can go home";
	player.Click("UILoginRoot/Panel/Container/BottomRight/Market");
	ASSERT_TRUE(player.PassUntil([this] { return player.Sees("FenroMarket"); }, 3)) << "or look at what there is";
	player.Click("FenroMarket/Root/Frame/Close");
	for (const int meal : {7934, 7935}) {
		ASSERT_TRUE(ObeyUntil([=, this] { return BoardStands() && FindOpenOrIsotope(board(), meal); }, 60)) << Steps();
		TileMapEditorManager::LoadSceneSync(eMM_Instancing1);
		const auto isLed = [] { return Overlay("RoleDialog") || Overlay("Finger") || !Arrows().empty(); };
		EXPECT_TRUE(player.PassUntil(isLed, 20)) << meal;
		EXPECT_FALSE(Overlay("RoleDialog")) << "nobody asks for it again";
	}
	ASSERT_TRUE(ObeyUntil([] { return OpenFunctions::isFunctionOpen(GuideFunctionOpen_CompoundBait); }, 60)) << Steps();
	player.Pass(1);
	EXPECT_EQ(board().Find(board().At(turtle))->element, Happy);
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_InstanceTask), 3);
	EXPECT_EQ(Guide(), enGuide_GuideMax);
}

TEST_F(GuideRoad, TheTurtleAlsoTakesHerMealInItsBox)
{
	constexpr Cell turtle{2, 38};
	constexpr int LunchBox = 7934, Happy = 1281;
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideComposeShell; }, 60)) << Steps();
	TileMapEditorManager::LoadSceneSync(eMM_Instancing1);
	ASSERT_TRUE(ObeyUntil([this] { return BoardStands() && FindOpenOrIsotope(board(), LunchBox); }, 60)) << Steps();
	player.Pass(2);
	player.Drag(PlaceOf(Near({}, LunchBox).at(0)), PlaceOf(turtle));
	player.Pass(3);
	EXPECT_EQ(board().Find(board().At(turtle))->element, Happy);
	EXPECT_TRUE(player.PassUntil([] { return Guide() == enGuide_GuideMax; }, 5)) << Steps();
}

TEST_F(GuideRoad, WhoeverFeedsTheTurtleBeforeAnybodyTalksIsNotToldHowToDoItWhenSheThanksHim)
{
	constexpr Cell turtle{2, 38};
	constexpr int Shrimp = 7933, LunchBox = 7934;
	ASSERT_TRUE(ObeyUntil([] { return Guide() == enGuide_GuideComposeShell; }, 60)) << Steps();
	TileMapEditorManager::LoadSceneSync(eMM_Instancing1);
	ASSERT_TRUE(player.PassUntil([] { return Guide() == enGuide_GuideCompoundBait; }, 10));
	player.Pass(1.3f); // the view arrives
	const std::vector<Cell> shrimps = Near({}, Shrimp);
	player.Drag(PlaceOf(shrimps.at(0)), PlaceOf(shrimps.at(2)));
	player.Pass(1.2f);
	player.Drag(PlaceOf(Near({}, LunchBox).at(0)), PlaceOf(turtle));
	player.Pass(1.5f);
	player.Click(PlaceOf(turtle));
	ASSERT_TRUE(player.PassUntil([&] { return !Near({}, Shrimp).empty(); }, 2));
	EXPECT_FALSE(player.PassUntil([] { return Guide() == enGuide_GuideCompoundBait; }, 3)) << Steps();
}
