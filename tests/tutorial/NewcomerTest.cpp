#include "board/BlockDragging.h"
#include "board/GameElements.h"
#include "board/TileClouds.h"
#include "garden/ElementFactory.h"
#include "support/GuideRoad.h"
#include "tilemap/OrientedBlock.h"
#include "ui/UICommonGoldAnimationSgl.h"
#include "windows/HeldTasks.h"
#include "windows/enFuncName.h"

#include <gmock/gmock.h>

#include <map>

// He follows the fingers at a person's pace, and then plays as he likes. The test writes down which windows come to him
// that he has not called.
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
			return; // he has called it
		std::string comes(top->className);
		const auto isWrong = [&](bool isSo, const char *how) {
			if (isSo)
				rude.push_back(comes + how);
		};
		isWrong(TileMapEditorManager::instance->GetObject().Get<BlockDragging>()->IsDragBlock(), " over a busy hand");
		isWrong(bool(UICommonGoldAnimationSgl::GetOpen()), " while gains fly");
		isWrong(HeldTasks::Any(HeldTasks::All), " while somebody talks, or land opens or heals");
		isWrong(std::exchange(mDeedsBefore, mDeeds) == mDeeds, " right after another");
		isWrong(top->turn == WindowTurn::AfterShopping, " for money");
		uncalled.push_back(std::move(comes));
	}

	// Nothing moves fast meanwhile, so the frames may be long.
	static void Rest(float seconds)
	{
		constexpr float frame = 0.1f;
		for (float passed = 0; passed < seconds; passed += frame)
			World::Frame(frame);
	}

	void Play(double seconds)
	{
		constexpr double untilHeIsSureThatNoFingerComes = 6;
		double shownAt = Time::Real();
		for (const double begin = shownAt; Time::Real() - begin < seconds; Rest(2.5f)) {
			if (Obey())
				shownAt = Time::Real();
			else if (Time::Real() - shownAt > untilHeIsSureThatNoFingerComes)
				PlayOn();
		}
	}
	void PlayOn()
	{
		if (!OpenLand() && !Combine())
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
	// The three of a kind that lie nearest to each other.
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

	const WindowRow *mTop = nullptr;
	int mDeeds = 0, mDeedsBefore = -1;
	std::map<std::array<int, 3>, int> mTried;
};

TEST_F(Newcomer, IsNotInterrupted)
{
	Play(15 * 60);
	EXPECT_THAT(rude, testing::IsEmpty());
	EXPECT_LE(uncalled.size(), 8u) << testing::PrintToString(uncalled);
	EXPECT_GE(Level(), 5);

	server.PassTime(24 * 60 * 60);
	Kill();
	Start();
	CountDeeds();
	uncalled.clear();
	mTried.clear();
	Play(60);
	EXPECT_THAT(rude, testing::IsEmpty());
	EXPECT_THAT(uncalled, testing::ElementsAre("SignInSgl", "FenroLoginRewardScript"));
}
