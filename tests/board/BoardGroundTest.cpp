#include "board/BoardGround.h"
#include "engine/Device.h"
#include "support/BoardScene.h"

#include <algorithm>

// Returns the names of the ground's pictures at a point of the screen after some frames: the large one, or a finer
// piece.
static std::string GroundAt(Camera &camera, Vec2 point, int frames = 30)
{
	while (frames-- > 0)
		Camera::CollectAll();
	std::string seen;
	for (const DrawList::Shown &shown : camera.Shown().Entries())
		if (shown.name.starts_with("ground_home") && shown.area.left <= point.x && shown.area.right > point.x &&
			shown.area.bottom <= point.y && shown.area.top > point.y)
			seen += shown.name;
	return seen;
}

TEST_F(BoardScene, TheGroundIsFineWhereOneLooksClosely)
{
	AnswerWith({});
	const Vec2 middle = ThisDevice().ScreenSize() / 2.f;
	EXPECT_EQ(GroundAt(camera(), middle), "ground_home");

	camera().orthographicSize = 3;
	EXPECT_EQ(GroundAt(camera(), middle, 1), "ground_home") << "until the pieces are unpacked";
	constexpr int Margin = 3; // cells of water around the map
	const Cell seen{21, 22};
	EXPECT_EQ(GroundAt(camera(), PlaceOf(seen)),
		BoardGround::PieceName("ground_home", (44 - seen.x + Margin) / BoardGround::PieceCells,
			(seen.y + Margin) / BoardGround::PieceCells));
	camera().orthographicSize = 6;
	EXPECT_EQ(GroundAt(camera(), middle), "ground_home");
}
