#include "board/BlockProgress.h"
#include "board/TileHealth.h"
#include "support/HomeGame.h"

// The land of the home board: closed, sick and foggy.
class HomeLand : public HomeGame {
protected:
	void LookAt(Cell cell, float size = 4.5f)
	{
		Camera &camera = *TileMapEditorManager::instance->EditCamera();
		const Vec3 place = boardView::PlaceOf(board().GetLand(), cell);
		camera.GetObject().SetPosition({place.x, 40, place.z});
		camera.orthographicSize = size;
	}
};

TEST_F(HomeLand, AnAreaOpensForMagicSticks)
{
	constexpr int first = 108;
	Land &land = board().GetLand();
	const Cell shore = land.CellsOf(first)[40];
	const std::string marker = "Markers/UnlockRoot/unlock_108";
	EXPECT_FALSE(land.IsUnlocked(shore));
	EXPECT_TRUE(land.IsInMist(first));
	ASSERT_FALSE(player.Sees(marker + "/Mist/Btn"));
	BoardCounters::GetInstance().Add(eP_MagicStick, 12);
	LookAt({27, 22}, 7);
	player.Pass(0.1f);
	player.SavePicture(testing::TempDir() + "/mist.png");
	player.Click(marker + "/Mist/Btn");
	player.Pass(5.5f);
	player.SavePicture(testing::TempDir() + "/opened.png");
	EXPECT_TRUE(land.IsUnlocked(shore));
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_MagicStick), 7);
	EXPECT_FALSE(player.Sees(marker));

	Kill();
	Start();
	EXPECT_TRUE(board().GetLand().IsUnlocked(shore));
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_MagicStick), 7);
}

TEST_F(HomeLand, SickLandIsHealedFromTheLowestRowOn)
{
	auto &manager = *TileMapEditorManager::instance;
	const Cell cell = *board().GetLand().NextSick();
	const int needed = board().GetLand().At(cell).requiredHealth;
	EXPECT_EQ(manager.Health()->TreatBlock(cell, 1), 0);
	EXPECT_FALSE(board().GetLand().IsHealed(cell));
	EXPECT_EQ(manager.Health()->TreatBlock(cell, needed + 5), 6);
	EXPECT_TRUE(board().GetLand().IsHealed(cell));
	EXPECT_EQ(manager.Health()->TreatBlock(cell, 5), 5);
	EXPECT_GT(*board().GetLand().NextSick(), cell);
	player.Pass(0.1f);
	Kill();
	Start();
	EXPECT_TRUE(board().GetLand().IsHealed(cell));
}

TEST_F(HomeLand, LandThatIsBeingHealedTellsHowFarItIsAlsoAfterARestart)
{
	const Cell cell = *board().GetLand().NextSick();
	OpenMap::Get()->OpenArea(board().GetLand().At(cell).area);
	TileMapEditorManager::instance->Health()->TreatBlock(cell, 1);
	player.Pass(0.1f);
	Kill();
	Start();
	const Object &clouds = TileMapEditorManager::instance->Health()->GetObject();
	EXPECT_EQ(clouds.GetAllBelow<BlockProgress>().size(), 1) << "only where some healing has come";
}

TEST_F(HomeLand, WhatIsHealedJustWhenTheMapComesAgainIsHealed)
{
	const std::weak_ptr<PlayerMap> last = OpenMap::Get();
	server->BreakLine(0, Line::AnswerLost);
	ASSERT_TRUE(player.PassUntil([&] { return OpenMap::Get() != last.lock(); }));
	const Land &land = board().GetLand();
	const Cell sick = *land.NextSick();
	EXPECT_EQ(TileMapEditorManager::instance->Health()->TreatBlock(sick, 1), 0);
	EXPECT_EQ(land.At(sick).health, 1);
}
