#include "engine/ui/Label.h"
#include "support/Player.h"
#include "support/Scene.h"
#include "ui/QVBaseCellScript.h"
#include "ui/QVGridScript.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

// A list of seven days in rows of three, of which the player can touch or hold each.
class ListTest : public testing::Test {
protected:
	void SetUp() override
	{
		MakeScreen(R"(
	object List
		QVGridScript
			mGrid = List/Container
			mCell = List/Cell
			mCacheCol = 3
		object Container
		object Cell
			active = no
			Label
				size = 90 90
			QVBaseCellScript
				mWidth = 100
				mHeight = 120
				mIsSupportLongTap = yes
)");
		auto hear = [this](const char *what) {
			return [this, what](QVBaseCellScript &cell) { heard.push_back(what + std::to_string(cell.Index())); };
		};
		grid = player.Find("List").Get<QVGridScript>();
		grid->onSetCell.Add(hear("set "));
		grid->onCellClick.Add(hear("touched "));
		grid->onCellPressEnd.Add(hear("held "));
		grid->SetCount(7);
	}
	void TearDown() override { World::End(); }

	std::vector<std::string> Heard() { return std::exchange(heard, {}); }
	Vec2 PlaceOf(int cell) { return Vec2(568 + cell % 3 * 100, 320 - cell / 3 * 120); }

	Player player;
	Ref<QVGridScript> grid;
	std::vector<std::string> heard;
};

TEST_F(ListTest, HasAsManyCellsAsItems)
{
	EXPECT_EQ(heard.size(), 7);
	const Ref<QVBaseCellScript> fifth = grid->Cells()[4];
	EXPECT_EQ(fifth->GetObject().LocalPosition(), Vec3(100, -120, 0));
	Heard();

	grid->SetCount(5, false);
	EXPECT_THAT(Heard(), ElementsAre("set 0", "set 1", "set 2", "set 3", "set 4"));
	EXPECT_EQ(grid->Cells()[4], fifth) << "those that stay are the same";
	grid->SetCount(6, false);
	EXPECT_EQ(Heard().size(), 6);
	player.Pass(0.1f);
	EXPECT_EQ(player.Find("List/Container").ChildCount(), 6);

	grid->SetCount(1);
	EXPECT_FALSE(fifth->GetObject().IsActive());
	grid->SetCount(0);
	player.Pass(0.1f);
	EXPECT_EQ(player.Find("List/Container").ChildCount(), 0);
}

TEST_F(ListTest, ACellIsTouchedOrHeld)
{
	Heard();
	player.Click(PlaceOf(5));
	EXPECT_THAT(Heard(), ElementsAre("touched 5"));
	int frames = 0;
	grid->onCellPress.Add([&](QVBaseCellScript &) { frames++; });
	player.Press(PlaceOf(1));
	player.Pass(0.5f);
	player.Release();
	EXPECT_THAT(Heard(), ElementsAre("held 1"));
	EXPECT_GT(frames, 8);
}
