#include "engine/Camera.h"
#include "support/PackedGame.h"

// The scene that shows what the text files can do, played by hand.
class DemoScene : public PackedGame {
protected:
	DemoScene() : PackedGame("Demo") {}

	static bool IsShown(std::string_view nameOrText)
	{
		Camera::CollectAll();
		for (const Camera *camera : Camera::All())
			for (const DrawList::Shown &shown : camera->Shown().Entries())
				if (shown.name == nameOrText || shown.text == nameOrText)
					return true;
		return false;
	}
};

TEST_F(DemoScene, ScrollsJumpsAndMoves)
{
	for (const char *thing : {"element_216", "02:45", "ic_worker", "tinted", "grey", "Bush", "element_607"})
		EXPECT_TRUE(IsShown(thing)) << thing;

	EXPECT_FALSE(IsShown("Old tree")) << "it lies below the end of the list";
	player.Drag("Rows/Row4", {0, 260});
	player.Pass(1.5f);
	EXPECT_TRUE(IsShown("Old tree"));
	EXPECT_FALSE(IsShown("Seedling"));

	const Object &tree = player.Find("Stage/Tree"), &bee = player.Find("Bee");
	const Vec3 start = tree.LocalPosition(), beeStart = bee.LocalPosition();
	player.Click("Stage/Jump");
	player.Pass(0.1f);
	EXPECT_GT(tree.LocalPosition().y, start.y + 10);
	player.Pass(0.5f);
	EXPECT_EQ(tree.LocalPosition(), start);
	EXPECT_NE(bee.LocalPosition(), beeStart);
	player.SavePicture(testing::TempDir() + "/demo.png");
}
