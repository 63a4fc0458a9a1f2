#include "board/BlockProgress.h"
#include "elements/Tuvo.h"
#include "elements/TuvoLayer.h"
#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/Renderer.h"
#include "engine/input/Touches.h"
#include "records/gs_message.h"
#include "screens/home/FenroStaytunedScript.h"
#include "support/HomeGame.h"
#include "support/ScriptedServices.h"
#include "windows/enFuncName.h"

// What the bees build on the home board, with the server that keeps it.
class Building : public HomeGame {
protected:
	static constexpr Cell site{32, 20}, wheel{37, 19};
	static constexpr int Site = 857, InWork = 858, Hut = 644;

	Building()
	{
		seesWindows = true;
		LayOut({{site, Site}, {wheel, 841}, {{31, 20}, 641}, {{31, 19}, 821}, {{32, 22}, 200000}});
	}

	void Tap(Cell cell)
	{
		player.Click(PlaceOf(cell));
		player.Pass(1); // the game waits for a second tap, and a window may open
	}
	void Save(const std::string &name) { player.SavePicture(testing::TempDir() + "/" + name + ".png"); }
	void Build(Cell cell)
	{
		const Ref<Object> block = TileMapEditorManager::instance->Elements()->GetBlock(cell);
		LookAt(block);
		Tap(cell);
		Save("panel_" + std::to_string(At(cell)));
		player.Click("TileMapEdit/" + block->Name() + "/BlockProsess/Root/TipUI/Btn");
		player.Pass(0.5f);
	}
	// Lets time pass on the server. The game learns this from the next answer to its heartbeat.
	void Wait(float seconds)
	{
		server.PassTime(seconds);
		player.Pass(4);
	}
	void Restart(float secondsClosed)
	{
		player.Pass(0.5f);
		Kill();
		server.PassTime(secondsClosed);
		Start();
		player.Pass(0.5f);
	}
	static int Diamonds() { return BoardCounters::GetInstance().Get(eP_Diamond); }
	static constexpr char Pay[] = "SpeedUpMessageBox/Root/Frame/Grid/Pay";
	static constexpr char Stop[] = "SpeedUpMessageBox/Root/Frame/Grid/Stop";
};

TEST_F(Building, GoesOnWhereverItIsCarriedAndWhileTheGameIsClosed)
{
	Build(site);
	ASSERT_EQ(At(site), InWork);
	EXPECT_EQ(TileMapEditorManager::m_InProgressWorkerNum, 1);
	const Cell free{32, 22}, log{31, 20}; // the log changes places with the site
	player.Drag(PlaceOf(site), PlaceOf(free));
	player.Pass(1);
	ASSERT_EQ(At(free), InWork);
	player.Drag(PlaceOf(free), PlaceOf(log));
	player.Pass(1);
	ASSERT_EQ(At(log), InWork);
	Save("carried");

	Restart(60);
	EXPECT_EQ(At(log), InWork);
	EXPECT_EQ(TileMapEditorManager::m_InProgressWorkerNum, 1);
	Restart(60);
	EXPECT_EQ(At(log), Hut);
	EXPECT_EQ(TileMapEditorManager::m_InProgressWorkerNum, 0);
}

TEST_F(Building, NobodyFliesBetweenThePlayerAndAPanel)
{
	const Ref<Object> block = TileMapEditorManager::instance->Elements()->GetBlock(site);
	LookAt(block);
	Tap(site);
	const Ref<Object> button = block->Find("BlockProsess/Root/TipUI/Btn");
	const Ref<Tuvo> bee = TuvoLayer::GetInstance().CreateElementTuvo(701, button->Position());
	bee->PauseAI();
	bee->SetPlace(button->Position());
	player.Pass(0.1f);
	Save("bee_and_panel");
	EXPECT_LT(bee->GetObject().Position().y, button->Position().y);
}

TEST_F(Building, WhoeverPlaysOnBesideAnOpenPanelIsToldWhatIsNew)
{
	constexpr Cell log{31, 20}, free{34, 22};
	const auto isTold = [] { return UIRootCacheManager::GetInstance().IsWindowOpen(); };
	LookAt(TileMapEditorManager::instance->Elements()->GetBlock(site));
	Tap(site);
	UIRootCacheManager::OpenTask(enFuncName_FenroStaytuned, FenroStaytunedScript::Open);
	EXPECT_FALSE(player.PassUntil(isTold, 5)) << "he reads the panel";
	player.Drag(PlaceOf(log), PlaceOf(free));
	EXPECT_TRUE(player.PassUntil(isTold, 2));
}

TEST_F(Building, APanelIsSeenAsAWholeInAnUprightWindow)
{
	ThisDevice().SetScreenSize({640, 1136});
	const Ref<Object> block = TileMapEditorManager::instance->Elements()->GetBlock(site);
	const Camera &camera = *TileMapEditorManager::instance->EditCamera();
	for (const float side : {-0.4f, 0.4f}) {
		LookAt(block);
		const Vec2 toCorner{side, 0.25f}; // below the tasks and the doors
		GlobalEventManager::GetInstance().SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, toCorner);
		player.Pass(1);
		Tap(site);
		Save("upright_panel");
		const Object &paper = *block->Find("BlockProsess/Root/TipUI/Bg");
		ASSERT_TRUE(paper.IsActive());
		const float half = paper.Get<Renderer>()->LocalArea().Width() / 2;
		EXPECT_GE(camera.WorldToViewport(paper.Position() - Vec3(half, 0, 0)).x, 0) << side;
		EXPECT_LE(camera.WorldToViewport(paper.Position() + Vec3(half, 0, 0)).x, 1) << side;
		player.Click(PlaceOf({30, 22}));
		player.Pass(0.5f);
	}
}

TEST_F(Building, TheBackKeyClosesWhatIsOpenOverABlockBeforeItAsksWhetherToLeave)
{
	const Ref<Object> block = TileMapEditorManager::instance->Elements()->GetBlock(site);
	const std::string panel = "TileMapEdit/" + block->Name() + "/BlockProsess/Root/TipUI";
	auto goBack = [this] {
		Input::BackKey(true);
		player.Pass(0.1f);
		Input::BackKey(false);
		player.Pass(0.5f);
	};
	LookAt(block);
	Tap(site);
	ASSERT_TRUE(player.Sees(panel));
	goBack();
	EXPECT_FALSE(player.Sees(panel));
	EXPECT_FALSE(player.Sees("MessageBox"));
	goBack();
	EXPECT_TRUE(player.Sees("MessageBox"));
}

TEST_F(Building, ADiamondEndsItAndIsTakenOnce)
{
	Build(site);
	const int before = Diamonds();
	Tap(site);
	Save("box");
	EXPECT_EQ(player.Read(Pay), "1");
	const Vec2 button = player.PlaceOf(Pay);
	for (int i = 0; i < 3; i++)
		player.Click(button);
	player.Pass(1);
	EXPECT_EQ(At(site), Hut);
	EXPECT_FALSE(player.Sees("SpeedUpMessageBox"));
	EXPECT_EQ(Diamonds(), before - 1);
	Restart(0);
	EXPECT_EQ(At(site), Hut);
	EXPECT_EQ(Diamonds(), before - 1);
}

TEST_F(Building, ADiamondThatComesTooLateComesBack)
{
	Build(site);
	const int before = Diamonds();
	Tap(site);
	server->HoldAnswers(GSProto::CMD_EXCHANGE_SOMETHING);
	player.Click(Pay);
	Wait(120);
	player.Pass(120);
	EXPECT_EQ(At(site), Hut);
	server->ReleaseAnswers();
	player.Pass(1);
	EXPECT_EQ(Diamonds(), before);
	Restart(0);
	EXPECT_EQ(Diamonds(), before);
}

// When the connection breaks, the answer to the payment comes together with a new map. That replaces the map on which
// the diamond has just done its work.
TEST_F(Building, ADiamondDoesItsWorkWhenTheLineBreaksWithTheTap)
{
	Build(site);
	const int before = Diamonds();
	Tap(site);
	server->BreakLine(0, Line::RequestLost);
	player.Click(Pay);
	player.Pass(8);
	EXPECT_EQ(Diamonds(), before - 1);
	EXPECT_EQ(At(site), Hut);
}

// The window closes, or the game ends, some frames after the tap. A diamond that is gone must have done its work.
TEST_F(Building, ADiamondIsNeverPaidForNothing)
{
	for (bool isKilled : {false, true})
		for (int frame : {0, 1, 2, 4}) {
			SCOPED_TRACE(testing::Message() << (isKilled ? "killed" : "closed") << " after frame " << frame);
			LayOut({{site, Site}});
			// The hut before may have left an offer that floats over the site.
			TileMapEditorManager::instance->GetMap()->Change(SaveMapFlags::Bubble).lstBubble.clear();
			Restart(0);
			player.Pass(1);
			Build(site);
			const int before = Diamonds();
			Tap(site);
			server->HoldAnswers(GSProto::CMD_EXCHANGE_SOMETHING);
			player.Click(Pay);
			player.Pass(0.1f);
			server->ReleaseAnswers();
			for (int i = 0; i < frame; i++)
				player.Pass(1 / 30.f);
			if (isKilled) {
				Kill();
				Start();
			} else {
				UIRootCacheManager::DoClear();
			}
			player.Pass(2);
			EXPECT_EQ(before - Diamonds(), At(site) == Hut);
		}
}

TEST_F(Building, CanBeStoppedAndIsFreeInItsLastHalfMinute)
{
	Build(site);
	Tap(site);
	player.Click(Stop);
	player.Pass(1);
	EXPECT_EQ(At(site), Site);
	EXPECT_EQ(TileMapEditorManager::m_InProgressWorkerNum, 0);

	const int before = Diamonds();
	Build(site);
	Wait(90);
	Save("free");
	Tap(site);
	EXPECT_EQ(At(site), Hut);
	EXPECT_EQ(Diamonds(), before);
}

TEST_F(Building, ItsClockGoesWithTheLastSeconds)
{
	const Ref<Object> log = TileMapEditorManager::instance->Elements()->GetBlock({31, 20});
	const Ref<BlockProgress> progress = BlockProgress::AddTo(*log);
	progress->ShowTime(BlockProgress::Clock);
	for (const float left : {100.f, 1.f}) {
		progress->SetDisplay(left, 100);
		EXPECT_EQ(progress->GetObject().Find("Root/clockIcon")->IsActive(), left > 2) << left;
	}
}

TEST_F(Building, TheFerrisWheelTurnsAfterThreeRepairs)
{
	for (int seconds : {60, 300, 900}) {
		Build(wheel);
		Wait(seconds);
	}
	UIRootCacheManager::DoClear(); // closes the window about a new level
	player.Pass(0.5f);
	Save("wheel");
	const int before = board().Count();
	Tap(wheel);
	EXPECT_EQ(board().Count(), before + 3);
	Tap(wheel);
	Save("rests");
	EXPECT_FALSE(player.Sees("TileMapEdit/37_19/BlockProsess/Root/TipUI/Btn")) << "its rest is not for sale";
	Wait(600);
	EXPECT_EQ(At(wheel), 847);
}

TEST_F(Building, ABushIsWateredAtOnceForDiamonds)
{
	constexpr int Bush = 811, Watered = 813;
	TileMapEditorManager::instance->Elements()->RemoveBlockAt(site);
	TileMapEditorManager::instance->Elements()->CreateBlockAt(site, Watered);
	player.Pass(1);
	Tap(site);
	EXPECT_FALSE(player.Sees(Stop)) << "there is nothing to stop";
	player.Click(Pay);
	player.Pass(1);
	EXPECT_EQ(At(site), Bush);
}

TEST_F(Building, ASquirrelSavesItsTimeAndKeepsTheRest)
{
	const Cell squirrel{32, 22};
	constexpr int Squirrel = 200000; // a squirrel that saves five minutes
	ASSERT_EQ(At(squirrel), Squirrel);
	Build(site);
	Tap(squirrel);
	Save("squirrel");
	player.Click("FenroRedWorker/Root/Frame/Close");
	player.Pass(1);
	Wait(20);
	player.Drag(PlaceOf(squirrel), PlaceOf(site));
	player.Pass(0.6f);
	Save("helps");
	player.Pass(1.4f);
	EXPECT_EQ(At(site), Hut);
	int left = 0;
	for (PieceId piece : board().Pieces())
		if (const int element = board().Find(piece)->element; element > Squirrel)
			left = element - Squirrel;
	EXPECT_GT(left, 200);
	EXPECT_LT(left, 220);
	Save("rest");

	player.Drag(PlaceOf(Near(site, Squirrel + left).at(0)), PlaceOf(wheel));
	player.Pass(1);
	EXPECT_EQ(At(wheel), 841) << "what costs energy is for the bees";
}

TEST_F(Building, ASquirrelBuildsWhileAllBeesAreBusy)
{
	const Cell leaves{31, 19}, tired{32, 22}, fresh{34, 22};
	LayOut({{site, Site}, {wheel, 841}, {leaves, 821}, {tired, 200060}, {fresh, 200000}});
	Build(leaves);
	Build(wheel);
	LookAt(TileMapEditorManager::instance->Elements()->GetBlock(site));
	Tap(site);
	Save("busy");
	player.Click("TileMapEdit/32_20/BlockProsess/Root/TipUI/Btn2");
	player.Pass(2);
	EXPECT_EQ(At(site), Hut);
	EXPECT_EQ(Near(site, 200180).size(), 1u) << "it has three of its five minutes left";
}

TEST_F(Building, OneSquirrelHelpsAtATimeAndComesBackWhenTheWorkIsGone)
{
	constexpr int Squirrel = 200000;
	const Cell first{32, 22}, second{34, 22};
	const Ref<TileMapEdit> blocks = TileMapEditorManager::instance->Elements();
	blocks->CreateBlockAt(second, Squirrel);
	Build(site);
	const Ref<Object> work = blocks->GetBlock(site);
	player.Drag(PlaceOf(first), PlaceOf(site));
	player.Drag(PlaceOf(second), PlaceOf(site));
	EXPECT_EQ(At(site), Squirrel) << "the second one is only put down there";
	blocks->RemoveBlockImmediate(*work);
	player.Pass(2);
	EXPECT_EQ(Near(site, Squirrel + 300).size(), 1u);
}

TEST_F(Building, ASquirrelIsNotSpentOnWorkThatIsNotForIt)
{
	constexpr int Squirrel = 200000;
	Build(site);
	Wait(92);
	Build(wheel);
	for (const auto &[work, reason] :
		{std::pair(wheel, "it has cost energy"), {site, "its last half minute is free"}}) {
		player.Drag(PlaceOf(Near(site, Squirrel).at(0)), PlaceOf(work));
		player.Pass(2);
		ASSERT_EQ(Near(site, Squirrel).size(), 1u) << reason;
	}
	EXPECT_EQ(Near(site, InWork).size(), 1u);
}

// A device on which there are videos to watch.
struct WithVideos {
	ScriptedAds &ads = Script<ScriptedAds, Ads>();
	~WithVideos() { SetService<Ads>(nullptr); }
};
class LongBuilding : protected WithVideos, public Building {
protected:
	static constexpr int Long = 846; // takes a quarter of an hour
	static constexpr char Video[] = "SpeedUpMessageBox/Root/Frame/Ad";

	void OpenBox(Cell cell)
	{
		const Ref<TileMapEdit> elements = TileMapEditorManager::instance->Elements();
		for (Cell below : {cell, cell + Cell{1, 0}, cell + Cell{0, 1}, cell + Cell{1, 1}})
			if (At(below))
				elements->RemoveBlockAt(below);
		elements->CreateBlockAt(cell, Long);
		player.Pass(1);
		Tap(cell);
	}
};

TEST_F(LongBuilding, AVideoTakesTwelveMinutesOffAndTheNextOneComesLater)
{
	OpenBox({34, 22});
	Save("video");
	player.Click(Video);
	player.Pass(0.2f);
	ASSERT_TRUE(ads.isShowing);
	ads.Watch(false);
	player.Pass(1);
	EXPECT_TRUE(player.Read("SpeedUpMessageBox/Root/Frame/Time/Label").starts_with("00:14:"))
		<< "not watched to the end";
	ASSERT_TRUE(player.PassUntil([&] { return player.Sees(Video); }, 2)) << "with the next second of the clock";
	player.Click(Video);
	player.Pass(0.2f);
	ads.Watch();
	player.Pass(1);
	EXPECT_LT(player.Read("SpeedUpMessageBox/Root/Frame/Time/Label"), "00:03:00");
	EXPECT_FALSE(player.Sees(Video));
	player.Click("SpeedUpMessageBox/Root/Frame/Close");
	player.Pass(1);
	EXPECT_EQ(At({34, 22}), Long);

	OpenBox({37, 22});
	EXPECT_FALSE(player.Sees(Video));
	player.Click("SpeedUpMessageBox/Root/Frame/Close");
	Wait(600);
	EXPECT_EQ(At({34, 22}), 847);
	UIRootCacheManager::DoClear(); // closes the window about a new level
	OpenBox({34, 24});
	EXPECT_TRUE(player.Sees(Video));
}
