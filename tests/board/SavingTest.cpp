#include "board/BoardSession.h"
#include "board/TileGrey.h"
#include "board/TileHealth.h"
#include "board/TileMapEdit.h"
#include "core/LocalConstKey.h"
#include "elements/ElementBubble.h"
#include "elements/FreeLayer.h"
#include "engine/Gzip.h"
#include "engine/Time.h"
#include "engine/input/Touches.h"
#include "garden/PlayerMap.h"
#include "login/LoginManager.h"
#include "model/OwnPlayer.h"
#include "records/gs_board.h"
#include "server/Request.h"
#include "support/HomeGame.h"

#include <gmock/gmock.h>

#include <deque>
#include <random>

using testing::Contains;

// The test plays at random, and remembers each frame of the last second. Whatever then happens to the game, the server
// must give back the garden of one of these frames, with nothing twice and nothing lost.
class Saving : public HomeGame {
protected:
	Saving() : HomeGame(true) {}

	// Returns all that the player has now, as a text.
	std::string Picture()
	{
		std::string picture = board().ToText() + "\n";
		for (const auto &bubble : TileMapEditorManager::instance->GetMap()->bubbles)
			for (int element : bubble->iBlockIDs)
				picture += std::to_string(element) + " floats, ";
		for (const auto &tuvo : TileMapEditorManager::instance->GetMap()->tuvos)
			if (tuvo->iCollectedItemID > 0)
				picture += std::to_string(tuvo->iCollectedItemID) + " is carried, ";
		return picture + std::to_string(BoardCounters::GetInstance().Get(eP_FenrodCount)) + " combined";
	}

	// Removes the bushes from which the workers gather, so that from now on only the player changes the board.
	void ClearBushes()
	{
		for (PieceId piece : board().Pieces())
			if (board().Find(piece)->element == 811 && board().IsOpen(piece))
				TileMapEditorManager::instance->Elements()->RemoveBlockAt(board().Find(piece)->area.anchor);
	}

	void Remember()
	{
		lastSecond.push_back(Picture());
		if (lastSecond.size() > 30)
			lastSecond.pop_front();
	}

	// Carries an element that can be seen to another one of its kind, or if there is none, to any other place.
	void DragSomething()
	{
		std::vector<PieceId> pieces;
		for (PieceId piece : board().Pieces())
			if (board().CanPickUp(piece) && IsInView(board().Find(piece)->area.anchor))
				pieces.push_back(piece);
		if (pieces.size() < 12)
			return GiveSeedlings(); // which may take so long that another board comes
		const Piece carried = *board().Find(Any(pieces));
		std::erase_if(pieces,
			[&](PieceId piece) { return piece == carried.id || board().Find(piece)->element != carried.element; });
		const Cell free{int(chance() % 9) + 17, int(chance() % 9) + 17};
		Drag(carried.area.anchor, pieces.empty() || chance() % 4 == 0 ? free : board().Find(Any(pieces))->area.anchor);
	}

	void Play(int frames)
	{
		for (const int end = Time::Frame() + frames; Time::Frame() < end;) {
			if (chance() % 10 == 0)
				DragSomething();
			else if (chance() % 40 == 0)
				FreeLayer::GetInstance().Keep(601, boardView::Middle());
			else if (chance() % 40 == 0)
				OpenBubble();
			else
				PassFrame();
		}
	}
	static void OpenBubble()
	{
		for (const auto &[id, bubble] : FreeLayer::GetInstance().Bubbles())
			if (const Ref<ElementBubble> element = bubble ? bubble->GetObject().Get<ElementBubble>() : nullptr)
				return element->ReleaseBubble();
	}
	void GiveSeedlings()
	{
		for (int i = 0; i < 8; i++)
			TileMapEditorManager::instance->Elements()->CreateBlockNear({22, 22}, 601);
		for (int frame = 0; frame < 10; frame++)
			PassFrame();
	}
	void PassFrame()
	{
		player.Pass(1 / 30.f);
		Remember();
	}

	// Waits for a combine that is under way, and for the next tasks, which bring elements of their own.
	void FinishCombine()
	{
		player.Pass(0.7f);
		ASSERT_TRUE(player.PassUntil([] { return !UIRootCacheManager::GetInstance().isExistTask(); }));
		player.Pass(0.2f);
	}

	void Drag(Cell from, Cell to)
	{
		player.Press(PlaceOf(from));
		Remember();
		for (int frame = 0; frame < 3; frame++) {
			player.MoveTo(PlaceOf(to), 1);
			Remember();
		}
		player.Release();
		Remember();
	}

	bool IsInView(Cell cell)
	{
		const Vec3 point =
			TileMapEditorManager::instance->EditCamera()->WorldToViewport(boardView::PlaceOf(board().GetLand(), cell));
		return point.x > 0.1f && point.x < 0.8f && point.y > 0.2f && point.y < 0.8f;
	}
	template <class T>
	T Any(const std::vector<T> &list)
	{
		return list[chance() % list.size()];
	}

	std::mt19937 chance{1};
	std::deque<std::string> lastSecond;
};

TEST_F(Saving, WhatWasCombinedIsThereAfterARestart)
{
	std::vector<Cell> flowers;
	for (PieceId piece : board().Pieces())
		if (board().Find(piece)->element == 601 && board().CanPickUp(piece))
			flowers.push_back(board().Find(piece)->area.anchor);
	ASSERT_GE(flowers.size(), 3u);
	LookAt(TileMapEditorManager::instance->Elements()->GetBlock(flowers[1]));
	Drag(flowers[0], flowers[1] + Cell{1, 0});
	player.Pass(0.6f);
	Drag(flowers[2], flowers[1]);
	ASSERT_TRUE(player.PassUntil([&] { return board().Find(board().At(flowers[1]))->element == 602; }));
	const std::string before = board().ToText();
	Quit();
	player.Pass(1 / 30.f);
	Kill();
	Start();
	player.SavePicture(testing::TempDir() + "/home.png");
	EXPECT_EQ(board().ToText(), before);
}

// A group needs half a second to come together. Before that the player may close the window or go to another map, or
// the game returns to the logo, as after a long sleep of the machine.
TEST_F(Saving, WhoeverLeavesRightAfterADropFindsTheCombineDone)
{
	const Cell one{31, 22}, beside{32, 22}, apart{35, 22};
	const auto closeWindow = [this] {
		Quit();
		player.Pass(1 / 30.f);
		Kill();
		Start();
	};
	const auto comeBackFrom = [this](const char *away) {
		player.Pass(0.1f);
		ASSERT_TRUE(player.PassUntil([=] { return TileMapEditorManager::instance && BoardStands(); }, 20)) << away;
	};
	const struct {
		const char *way;
		float seconds; // after the drop
		std::function<void()> leave;
	} ways[] = {{"closes the window in the same frame", 0, closeWindow}, {"closes the window", 0.2f, closeWindow},
		{"goes to the island", 0.2f,
			[&] {
				TileMapEditorManager::LoadSceneSync(eMM_Instancing1);
				comeBackFrom("island");
				TileMapEditorManager::LoadSceneSync(eMM_MainGame);
				comeBackFrom("way home");
			}},
		{"goes to the logo", 0.2f, [&] {
			 LoginManager::GetInstance().ReturnToLogo();
			 comeBackFrom("logo");
		 }}};
	for (const auto &[way, seconds, leave] : ways) {
		SCOPED_TRACE(way);
		LayOut({{one, 601}, {beside, 601}, {apart, 601}});
		player.Press(PlaceOf(apart));
		player.MoveTo(PlaceOf(beside));
		Input::Touch(TouchPhase::Ended, PlaceOf(beside));
		player.Pass(seconds);
		leave();
		EXPECT_EQ(At(beside), 602);
		EXPECT_EQ(At(apart), 0);
	}
}

// Each change is made by itself, as the save of another one would include it.
TEST_F(Saving, WhateverChangesOnTheBoardIsThereAfterARestart)
{
	const Cell cell{34, 22}, sick = board().GetLand().NextSick().value();
	const std::pair<const char *, std::function<void()>> changes[] = {
		{"fog comes", [&] { board().GetLand().Set(cell, {.fog = 1}); }},
		{"fog lifts", [] { TileMapEditorManager::instance->Fog()->UngreyBlocks(1); }},
		{"sick land gets better", [&] { TileMapEditorManager::instance->Health()->TreatBlock(sick, 1); }},
		{"something comes", [&] { LayOut({{cell, 601}}); }},
		{"something goes into the bin",
			[&] {
				OwnProfile()->mPlayerLevel = 7;
				player.Drag(PlaceOf(cell), player.PlaceOf("UILoginRoot/Panel/Container/BottomRight/Trash"));
			}},
	};
	const auto look = [&] {
		const Land &land = board().GetLand();
		return Picture() + ", fog " + std::to_string(land.At(cell).fog) + ", health " +
			   std::to_string(land.At(sick).health);
	};
	ClearBushes();
	for (const auto &[what, change] : changes) {
		SCOPED_TRACE(what);
		player.Pass(1);
		const std::string before = look();
		change();
		player.Pass(1);
		const std::string after = look();
		EXPECT_NE(after, before);
		Kill();
		Start();
		EXPECT_EQ(look(), after);
	}
}

TEST_F(Saving, AGameThatIsKilledLosesNoMoreThanItsLastSecond)
{
	for (int round = 0; round < 50; round++) {
		SCOPED_TRACE(round);
		Remember();
		Play(chance() % 60);
		// Answers may be on their way for some time.
		if (round % 3 == 0)
			server->HoldAnswers(GSProto::CMD_SAVE_PLAYER_DIY_MAP);
		Play(chance() % 20);
		Kill();
		server->ReleaseAnswers();
		Start();
		ASSERT_THAT(lastSecond, Contains(Picture()));
	}
}

TEST_F(Saving, ABrokenConnectionLosesNothing)
{
	ClearBushes();
	for (int round = 0; round < 50; round++) {
		SCOPED_TRACE(round);
		Play(chance() % 40);
		server->CutConnections();
		Play(chance() % 100);
		FinishCombine();
		const std::string before = Picture();
		ASSERT_TRUE(player.PassUntil([] { return !BoardSession::GetInstance().HasUnsaved(); }));
		player.Pass(0.5f);
		if (round % 10 == 0) {
			Kill();
			Start();
		}
		ASSERT_EQ(Picture(), before);
	}
}

TEST_F(Saving, WhatTheServerRefusesIsSavedLater)
{
	ClearBushes();
	for (int second = 0; second < 60; second++) {
		if (second % 3 == 0)
			server->RefuseNext(second % 2 ? GSProto::CMD_CHANGE_COREPROP : GSProto::CMD_SAVE_PLAYER_DIY_MAP);
		Play(30);
	}
	FinishCombine();
	ASSERT_TRUE(player.PassUntil([] { return !BoardSession::GetInstance().HasUnsaved(); }, 130))
		<< "one more refusal may wait, and the longest pause is a minute";
	const std::string before = Picture();
	Kill();
	Start();
	EXPECT_EQ(Picture(), before);
}

TEST_F(Saving, ADamagedMapIsToldAndLeftAlone)
{
	const std::string account = Preferences::GetText(LocalConstKey::UserUUID);
	auto keep = [&](const std::string &layer) {
		std::string before;
		server->Arrange(account, [&](Request &request) {
			auto elements = request.Load<GSProto::stPlayerDIYMap>("1000 1");
			before = std::exchange(elements.strMap, layer);
			request.Save(elements, "1000 1");
		});
		return before;
	};
	player.Pass(2); // then this device has no unsaved copy that could mend the map
	const std::string before = Picture();
	Kill();
	const std::string whole = keep(Gzip("601,602"));
	LoadScene("UILogo");
	ASSERT_TRUE(player.PassUntil([this] { return player.Sees("MessageBox"); }));
	player.SavePicture(testing::TempDir() + "/damaged.png");
	player.Click("MessageBox/Root/Frame/Middle");
	keep(whole);
	ASSERT_TRUE(player.PassUntil([] { return TileMapEditorManager::instance && BoardStands(); }));
	EXPECT_EQ(Picture(), before);
}
