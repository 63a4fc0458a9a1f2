#include "engine/Renderer.h"
#include "engine/input/Touches.h"
#include "kit/DigController.h"
#include "support/PackedGame.h"

// The world that is dug through (--scene Hills).
class HillsScene : public PackedGame {
protected:
	HillsScene() : PackedGame("Hills") {}

	void Press(char key)
	{
		Input::Hold(key, true);
		Input::Letter(key);
		player.Pass(0.1f);
		Input::Hold(key, false);
		player.Pass(0.8f);
	}
	// Puts the digger into a column, as if he had walked there.
	void GoTo(int column)
	{
		digger.GetObject().SetLocalPosition(map.GetMathematicalPosition({column, 0}));
		player.Pass(6);
	}

	bool HasGrass(const MapCell &cell) const
	{
		return map.GetBlockAt(cell)->GetObject().Find("Grass")->Get<Renderer>()->IsEnabled();
	}

	DigController &digger = *FindAny<DigController>();
	BlockMap &map = *FindAny<StreamingMap>()->GetMap();
};

TEST_F(HillsScene, AHoleIsStillThereWhenTheDiggerComesBack)
{
	player.Pass(0.5f);
	const MapCell start = digger.Cell(), hole = start + MapCell{0, 1};
	ASSERT_TRUE(map.IsFilled(hole));
	EXPECT_TRUE(HasGrass(hole));
	Press('s');
	Press('f');
	EXPECT_FALSE(map.IsFilled(hole));
	EXPECT_EQ(digger.Cell(), hole);
	EXPECT_FALSE(HasGrass(hole + MapCell{0, 1})) << "it has been dug out";
	player.SavePicture(testing::TempDir() + "/hills.png");

	const std::size_t blocks = map.GetObject().GetAllBelow<Block>().size();
	for (int column : {260, 330, 120})
		GoTo(column);
	EXPECT_FALSE(map.GetBlockAt(hole + MapCell{1, 1})) << "nobody is there";
	EXPECT_NEAR(map.GetObject().GetAllBelow<Block>().size(), blocks, blocks / 2.0) << "the world has not grown";
	GoTo(start.x);
	EXPECT_FALSE(map.IsFilled(hole));
	EXPECT_TRUE(map.IsFilled(hole + MapCell{1, 1}));
}
