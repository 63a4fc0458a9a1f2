#include "board/BlockDragging.h"
#include "board/GameElements.h"
#include "board/TileClouds.h"
#include "support/GuideRoad.h"
#include "tilemap/OrientedBlock.h"
#include "ui/UICommonGoldAnimationSgl.h"
#include "windows/HeldTasks.h"
#include "windows/enFuncName.h"

#include <gmock/gmock.h>

// A new player, who follows the fingers at a person's pace, plays as he likes where none points, and rests when he sees
// nothing to do. The test notes which windows open that he has not called.
class Newcomer : public GuideRoad {
protected:
	Newcomer()
	{
		server.atFrameEnd = [this] { Watch(); };
		CountDeeds();
	}
	void CountDeeds()
	{
		for (int deed : std::initializer_list<int>{EVENT_MAP_EDIT_BLOCK_MOVED, EVENT_MAP_CLICK_BLOCK})
			GlobalEventManager::GetInstance().SubscribeEvent(
				deed, EventNotify([this](int, const Value &) { mDeeds++; }));
	}

	void Watch()
	{
		UIRootCacheManager &windows = UIRootCacheManager::GetInstance();
		const WindowRow *top = windows.IsWindowOpen() ? FindWindow(windows.Peek()->mFunc) : nullptr;
		if (std::exchange(mTop, top) == top || !top || top->id == enFuncName_FenroChestMessageBox ||
			(!windows.isExistTask(top->id) && top->id != enFuncName_SignIn))
			return; // the player has called it
		std::string comes(top->className);
		const auto isWrong = [&](bool isSo, const char *how) {
			if (isSo)
				rude.push_back(comes + how);
		};
		isWrong(TileMapEditorManager::instance->GetObject().Get<BlockDragging>()->IsDragBlock(), " over a busy hand");
		isWrong(bool(UICommonGoldAnimationSgl::GetOpen()), " while gains fly");
		isWrong(HeldTasks::Any(HeldTasks::All), " while somebody talks, or land opens or heals");
		const bool mayFollow = top->turn == WindowTurn::OnArrival;
		isWrong(std::exchange(mDeedsBefore, mDeeds) == mDeeds && !mayFollow, " right after another");
		uncalled.push_back(std::move(comes));
	}

	// Lets time pass in long frames, as nothing moves fast meanwhile.
	static void Rest(float seconds)
	{
		constexpr float frame = 0.1f;
		for (float passed = 0; passed < seconds; passed += frame)
			World::Frame(frame);
	}

	void Play(double seconds)
	{
		for (const double begin = Time::Real(); Time::Real() - begin < seconds; Rest(3)) {
			NoteLevel(Time::Real() - begin);
			if (Obey())
				continue;
			if (!OpenLand() && !Combine())
				LookAbout();
		}
	}
	void NoteLevel(double time)
	{
		if (std::exchange(mLevel, Level()) != Level())
			levels += "\nlevel " + std::to_string(Level()) + " after " + std::to_string(int(time)) + " seconds and " +
					  std::to_string(mDeeds) + " deeds";
	}
	void LookAbout()
	{
		constexpr float untilHelpComes = 12;
		Rest(untilHelpComes);
		if (!Obey())
			Tidy();
	}
	bool OpenLand()
	{
		for (int area : std::set(board().GetLand().LockedAreas())) {
			const auto rule = GameElements::Template(area);
			if (!rule || !TileClouds::IsBlockCanUnlock(area) ||
				BoardCounters::GetInstance().Get(eP_MagicStick) < rule->m_UnlockRequireMagicStick)
				continue;
			TileMapEditorManager::instance->Clouds()->RequstUnlockBlock(area);
			return true;
		}
		return false;
	}
	void Tidy()
	{
		for (PieceId piece : board().Pieces()) {
			const Cell from = board().Find(piece)->area.anchor;
			const std::optional<Cell> beside = board().NearestFreeSpot(from, 1, 1);
			if (!board().CanPickUp(piece) || board().Find(piece)->area.width > 1 || !beside)
				continue;
			LookAt(TileMapEditorManager::instance->Elements()->GetBlock(from));
			return player.Drag(PlaceOf(from), PlaceOf(*beside));
		}
	}

	std::vector<std::string> uncalled, rude;
	std::string levels;

	const WindowRow *mTop = nullptr;
	int mDeeds = 0, mDeedsBefore = -1;
	int mLevel = 1;
};

TEST_F(Newcomer, IsNotInterrupted)
{
	Play(15 * 60);
	EXPECT_THAT(rude, testing::IsEmpty());
	EXPECT_LE(uncalled.size(), 8u) << testing::PrintToString(uncalled);
	EXPECT_TRUE(Level() == 3 || Level() == 4) << levels;

	server.PassTime(24 * 60 * 60);
	Kill();
	Start();
	CountDeeds();
	uncalled.clear();
	ForgetTried();
	Play(60);
	EXPECT_THAT(uncalled, testing::ElementsAre("SignInSgl"));
	// The login reward waits for level 5, which this experience brings.
	uncalled.clear();
	GainProperty(eP_Exp, 80, {});
	Play(90);
	EXPECT_THAT(uncalled, testing::ElementsAre("FenroPlayerUpgradeScript", "FenroLoginRewardScript")) << levels;
	EXPECT_THAT(rude, testing::IsEmpty());
}
