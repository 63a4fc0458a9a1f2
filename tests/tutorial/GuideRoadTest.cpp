#include "board/BoardHints.h"
#include "elements/BlockProgress.h"
#include "engine/WorldText.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Button.h"
#include "model/PlayInfoData.h"
#include "screens/home/FenroGameOpenScript.h"
#include "screens/home/FenroMainTask.h"
#include "support/HomeGame.h"
#include "support/ScriptedServices.h"
#include "tutorial/GuidePanelScript.h"
#include "tutorial/RoleDialogScript.h"

// A new player, from the first picture on. He knows nothing of the game, and does what the tutorials show: he taps
// where a finger or an arrow points, drags as the hand drags, presses the button of whatever window or panel opens, and
// taps people who talk.
class GuideRoad : public HomeGame {
protected:
	GuideRoad() : HomeGame(true, true) { seesWindows = true; }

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
	// Arrows over the board, wherever they come from.
	static std::vector<Vec3> Arrows()
	{
		std::vector<Vec3> places;
		World::ForEachTop([&places](Object &top) {
			for (const Ref<Object> &arrow : top.FindAllInTree("ArrowObj"))
				if (arrow->IsActiveInHierarchy() && !arrow->IsMarked())
					places.push_back(arrow->Position());
		});
		return places;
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
			if (progress->ShowsAction())
				return progress;
		return nullptr;
	}

	// False when there is nothing to do but wait.
	bool Obey()
	{
		if (Overlay("RoleDialog")) {
			player.Click({400, 600});
			return true;
		}
		for (const char *finger : {"Finger", "Finger2", "Finger3", "Finger4"})
			if (const Ref<Object> shown = Overlay(finger)) {
				player.Click(OnScreen(shown->Find("SpriteClick")->Position()));
				return true;
			}
		if (const auto top = UIRootCacheManager::GetInstance().Peek(); top && !top->IsGone()) {
			const Ref<Button> button = MainButton(*top->mObj);
			if (!button)
				return false;
			player.Click(OnScreen(button->GetObject().Position()));
			return true;
		}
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

	bool ObeyUntil(const std::function<bool()> &holds, float seconds)
	{
		for (float passed = 0; passed < seconds && !holds(); passed += 0.5f) {
			Obey();
			player.Pass(0.4f);
		}
		return holds();
	}
	// The steps that have been shown last.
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
	void Save(const std::string &name) { player.SavePicture(testing::TempDir() + "/guide_" + name + ".png"); }

private:
	int mTaps = 0;
	ScriptedEngineAnalytics &mAnalytics = Script<ScriptedEngineAnalytics, EngineAnalytics>();
};

TEST_F(GuideRoad, WhoObeysComesToTheEndOfIt)
{
	struct Stage {
		const char *name;
		int task; // that is done then
		float seconds;
	};
	EXPECT_TRUE(ObeyUntil([this] { return Guide() == enGuide_GuideComposeShop; }, 10));
	player.Pass(2.5f);
	Save("0_talk");
	ASSERT_TRUE(ObeyUntil([this] { return bool(Overlay("Finger13")); }, 20)) << "the first drag";
	Save("0_drag");
	for (const Stage &stage :
		{Stage{"strawberries", 101, 40}, {"land", 102, 60}, {"pools", 103, 90}, {"order", 105, 120},
			{"more_land", 106, 60}, {"drops", 104, 60}, {"east", 157, 120}, {"five", 112, 60}, {"sunshine", 173, 90}}) {
		ASSERT_TRUE(ObeyUntil([&] { return IsDone(stage.task); }, stage.seconds))
			<< stage.name << ": level " << Level() << ", tutorial " << Guide() << ", progress " << Progress(stage.task)
			<< (Save(std::string("stuck_") + stage.name), Steps());
		Save(stage.name);
	}
}
