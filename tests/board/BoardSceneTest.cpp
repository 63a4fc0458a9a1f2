#include "support/BoardScene.h"

TEST_F(BoardScene, ThreeAlikeAreCarriedTogetherAndBecomeOne)
{
	AnswerWith({{{20, 21}, 601}, {{19, 21}, 601}, {{23, 22}, 601}, {{25, 21}, 603}, {{22, 24}, 607}, {{19, 24}, 647}});
	ASSERT_TRUE(TileMapEditorManager::instance->GetBoard());
	player.Press(PlaceOf({23, 22}));
	player.MoveTo(PlaceOf({20, 21}));
	player.Pass(0.2f);
	player.SavePicture(testing::TempDir() + "/carry.png");
	player.Release();
	player.Pass(1.5f);
	player.SavePicture(testing::TempDir() + "/combined.png");
	EXPECT_EQ(board().Find(board().At({20, 21}))->element, 602);
	EXPECT_EQ(board().Count(), 4);
	EXPECT_TRUE(BlockAt({20, 21}));
}
