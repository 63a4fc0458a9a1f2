#pragma once

#include "board/BlockPanel.h"
#include "board/BlockProgress.h"
#include "board/BoardHit.h"
#include "elements/BlockGains.h"
#include "engine/Device.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/Sprite.h"
#include "garden/ElementFactory.h"
#include "model/PlayInfoData.h"
#include "screens/home/FenroMainTask.h"
#include "support/HomeGame.h"
#include "support/ScriptedServices.h"
#include "tilemap/CameraHandler.h"
#include "tutorial/GuidePanelScript.h"
#include "tutorial/RoleDialogScript.h"
#include "windows/UIWindowSgl.h"

#include <map>
#include <set>

// A new player, from the first picture on. He knows nothing of the game, and does what the tutorials show: he taps
// where a finger or an arrow points, drags as the hand drags, presses the button of whatever window or panel opens, and
// taps people who talk.
class GuideRoad : public HomeGame {
protected:
	explicit GuideRoad(int level = 1) : HomeGame(true, true, level) { seesWindows = true; }

	static int Guide() { return GuideManager::GetInstance().mCurrentGuide; }
	static int Progress(int task) { return FenroMainTask::GetInstance().GetTaskProgress(task); }
	static bool IsDone(int task) { return FenroMainTask::GetInstance().isCompleteTask(task); }
	static int Level() { return PlayInfoData::iCurrentLevel(); }

	static Ref<Object> Overlay(const std::string &part)
	{
		const Ref<Object> found = FindObject("GuidePanel/Root/" + part);
		return found && found->IsActiveInHierarchy() ? found : nullptr;
	}
	static Vec2 OnScreen(Vec3 place, std::string_view layer = "UI")
	{
		for (const Camera *camera : Camera::All())
			if (camera->layers.mask >> LayerOf(layer) & 1)
				return Vec2(camera->WorldToScreen(place));
		return Vec2(0);
	}
	// Returns the places of all arrows over the board that the player sees.
	static std::vector<Vec3> Arrows()
	{
		std::vector<Vec3> places;
		World::ForEachTop([&places](Object &top) {
			for (const Ref<Object> &arrow : top.FindAllInTree("ArrowObj"))
				if (arrow->IsActiveInHierarchy() && !arrow->IsMarked() &&
					ThisDevice().SafeArea().Contains(OnScreen(arrow->Position(), "PlayerUI")))
					places.push_back(arrow->Position());
		});
		return places;
	}
	// Whether the player sees an arrow, a finger or a hand.
	static bool PointsAtSomething()
	{
		for (const char *name : {"Finger", "Finger2", "Finger3", "Finger13"})
			if (const Ref<Object> finger = Overlay(name))
				return ThisDevice().SafeArea().Contains(OnScreen(finger->GetBelow<Sprite>()->GetObject().Position()));
		return !Arrows().empty();
	}
	static Ref<Button> MainButton(const Object &window)
	{
		for (std::string_view name : {"OK", "Make", "SpeedUp", "Find", "Close"})
			for (const Ref<Button> &button : window.GetAllBelow<Button>())
				if (button->GetObject().Name() == name)
					return button;
		return nullptr;
	}
	static Ref<BlockProgress> OpenPanel()
	{
		for (const Ref<BlockProgress> &progress :
			TileMapEditorManager::instance->Elements()->GetObject().GetAllBelow<BlockProgress>())
			if (progress->Panel().IsShown())
				return progress;
		return nullptr;
	}

	// Saves a picture of each step in which a tutorial shows something, for developers to look at.
	void Look()
	{
		const bool isShowing = Overlay("RoleDialog") || Overlay("Finger") || Overlay("Finger2") || Overlay("Finger13");
		if (mAnalytics.heard.empty() || !(isShowing || !Arrows().empty()))
			return;
		if (const std::string &step = mAnalytics.heard.back(); mSeen.insert(step).second)
			Save(std::to_string(100 + mSeen.size()) + std::string(step.begin() + step.find('=') + 1, step.end()));
	}

	// Whether a window is open. Notes beside the board do not count, as the player need not press anything there.
	static bool IsWindowOpen() { return UIRootCacheManager::GetInstance().IsWindowOpen(); }
	bool PressWindow()
	{
		if (!IsWindowOpen())
			return false;
		const Ref<Object> top = UIRootCacheManager::GetInstance().Peek()->mObj;
		const Ref<WindowOpener> opener = top->Get<WindowOpener>();
		const Ref<Button> button = MainButton(opener ? *opener->Window() : *top);
		if (button)
			player.Click(OnScreen(button->GetObject().Position()));
		return bool(button);
	}
	// Whether the player has tapped several times in vain where the finger points: a window lies over the place.
	bool IsInVain()
	{
		constexpr int patience = 5;
		if (std::exchange(mStep, mAnalytics.heard.size()) != mAnalytics.heard.size())
			mVainTaps = 0;
		return ++mVainTaps > patience;
	}

	// Whether a window has been open for a moment. Before that, a finger may still come and show what to press.
	bool HasLooked()
	{
		constexpr int enough = 2;
		return ++mLooks > enough;
	}

	// Does what the tutorial shows. Returns false when there is nothing to do but wait.
	bool Obey()
	{
		if (takesPictures)
			Look();
		if (!IsWindowOpen())
			mLooks = 0;
		if (Overlay("RoleDialog")) {
			player.Click({400, 600});
			return true;
		}
		if (const Ref<CameraHandler> view = boardView::View(); view && view->HasSlippedAway())
			return true; // he waits until the view has arrived
		for (const char *finger : {"Finger", "Finger2", "Finger3", "Finger4"})
			if (const Ref<Object> shown = Overlay(finger)) {
				if (IsInVain() && PressWindow())
					return true;
				const Vec2 place = OnScreen(shown->Find("SpriteClick")->Position());
				EXPECT_TRUE(ThisDevice().SafeArea().Contains(place)) << "nobody sees the finger" << Steps();
				player.Click(place);
				return true;
			}
		if (IsWindowOpen())
			return HasLooked() && PressWindow();
		if (const Ref<Object> shown = Overlay("Finger13")) {
			const Ref<Object> pointer = shown->Find("SpriteClick");
			const Ref<PositionTween> way = pointer->Find("Hand")->Get<PositionTween>();
			player.Drag(OnScreen(pointer->ToWorld(way->from)), OnScreen(pointer->ToWorld(way->to)));
			return true;
		}
		if (const Ref<BlockProgress> panel = OpenPanel())
			if (const Ref<Button> button = panel->GetObject().GetBelow<Button>()) {
				player.Click(OnScreen(button->GetObject().Position(), "PlayerUI"));
				return true;
			}
		const std::vector<Vec3> arrows = Arrows();
		if (arrows.empty())
			return false;
		player.Click(OnScreen(arrows[mTaps++ % arrows.size()], "PlayerUI"));
		return true;
	}

	// Combines the three equal elements that lie nearest to each other. Returns false when there are none.
	bool Combine()
	{
		int best = 0, shortest = 7;
		Cell place;
		for (PieceId piece : board().Pieces()) {
			const Piece *one = board().Find(piece);
			if (!board().CanPickUp(piece) || one->area.width > 1 || !one->rule ||
				ElementFactory::GetInstance().KindItem(one->element).mNextId <= 0)
				continue;
			const std::vector<Cell> same = Near(one->area.anchor, one->element);
			const int way =
				same.size() < 3 ? shortest : std::max(std::abs(same[2].x - same[0].x), std::abs(same[2].y - same[0].y));
			if (way < shortest && mTried[{one->element, same[0].x, same[0].y}] < 2)
				best = one->element, shortest = way, place = same[0];
		}
		if (!best)
			return false;
		mTried[{best, place.x, place.y}]++;
		CombineThree(best, place);
		return true;
	}

	// Obeys until the condition holds. When no tutorial shows anything for long, the player combines elements, as he
	// has learned.
	bool ObeyUntil(const std::function<bool()> &holds, float seconds)
	{
		constexpr float untilHeIsSure = 20;
		float rest = 0;
		for (float passed = 0; passed < seconds && !holds(); passed += 0.5f) {
			rest = Obey() ? 0 : rest + 0.5f;
			if (rest > untilHeIsSure && Combine())
				rest = 0;
			player.Pass(0.4f);
		}
		return holds();
	}
	// Returns the last steps of the tutorials and what is shown now, for the message of a failed check.
	std::string Steps() const
	{
		std::string steps;
		for (std::size_t i = std::max<int>(0, mAnalytics.heard.size() - 12); i < mAnalytics.heard.size(); i++)
			steps += "\n" + mAnalytics.heard[i];
		if (const Ref<Object> panel = FindObject("GuidePanel"))
			for (const Ref<Object> &part : panel->Find("Root")->Children())
				steps += (part->IsActive() ? "\n* " : "\n  ") + part->Name();
		if (const auto top = UIRootCacheManager::GetInstance().Peek())
			steps += "\nwindow " + std::to_string(top->mFunc);
		return steps;
	}
	// Plays all the tutorials, from task to task.
	void Walk(const std::function<void()> &atNewStep)
	{
		struct Stage {
			const char *name;
			int task; // the task that must be done at its end
		};
		std::set<std::string> seen;
		for (const Stage &stage : {Stage{"berries", 101}, {"land", 102}, {"pools", 103}, {"order", 105},
				 {"more_land", 106}, {"drops", 104}, {"east", 157}, {"five", 112}, {"chest", 110}, {"sunshine", 173}}) {
			auto isDone = [&] {
				if (!mAnalytics.heard.empty() && seen.insert(mAnalytics.heard.back()).second)
					atNewStep();
				return IsDone(stage.task);
			};
			constexpr int levelOfSunshine = 5, someMorePlay = 30;
			if (stage.task == 173 && Level() < levelOfSunshine)
				GainProperty(eP_Exp, someMorePlay, {});
			ASSERT_TRUE(ObeyUntil(isDone, 300))
				<< stage.name << ": level " << Level() << ", tutorial " << Guide() << ", progress "
				<< Progress(stage.task) << (Save(std::string("stuck_") + stage.name), Steps());
		}
	}

	// Checks that the player can move the view, and an element in it.
	void PlayFreely()
	{
		const Vec3 view = TileMapEditorManager::instance->EditCamera()->GetObject().Position();
		const Cell ground = FreeCellInView();
		player.Drag(PlaceOf(ground), PlaceOf(ground) + Vec2(0, 60));
		player.Pass(0.5f);
		EXPECT_NE(TileMapEditorManager::instance->EditCamera()->GetObject().Position(), view) << "the view";
		for (PieceId piece : board().Pieces()) {
			const Cell from = board().Find(piece)->area.anchor;
			if (!board().CanPickUp(piece) || board().Find(piece)->area.width > 1 || !IsInView(from))
				continue;
			const Cell to = FreeCellInView();
			player.Drag(PlaceOf(from), PlaceOf(to));
			player.Pass(0.7f);
			EXPECT_EQ(board().At(to), piece) << board().Find(piece)->element;
			player.Drag(PlaceOf(to), PlaceOf(from));
			player.Pass(0.7f);
			return;
		}
	}
	bool IsInView(Cell cell)
	{
		const Vec2 place = PlaceOf(cell);
		return place.x > 150 && place.x < 950 && place.y > 130 && place.y < 480;
	}
	Cell FreeCellInView()
	{
		const Land &land = board().GetLand();
		for (Cell cell; cell.y < land.Height(); cell.y++)
			for (cell.x = 0; cell.x < land.Width(); cell.x++)
				if (land.IsOpen(cell) && !board().At(cell) && IsInView(cell) &&
					HitBoard(PlaceOf(cell)).kind == BoardHit::Ground) // not below a button that opens land
					return cell;
		ADD_FAILURE() << "there is no free ground";
		return {};
	}
	void Save(const std::string &name) { player.SavePicture(testing::TempDir() + "/guide_" + name + ".png"); }

	void ForgetTried() { mTried.clear(); }
	bool takesPictures = false; // whether Look saves pictures

private:
	int mTaps = 0;
	int mVainTaps = 0;
	int mLooks = 0;
	std::size_t mStep = 0;
	std::set<std::string> mSeen;
	std::map<std::array<int, 3>, int> mTried; // how often it was tried, by element and place
	ScriptedEngineAnalytics &mAnalytics = Script<ScriptedEngineAnalytics, EngineAnalytics>();
};
