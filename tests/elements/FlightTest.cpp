#include "elements/ElementOperation.h"
#include "elements/FlyToTargetOnClick.h"
#include "elements/FlyingBlock.h"
#include "garden/ElementFactory.h"
#include "garden/PlayerMap.h"
#include "support/BoardScene.h"

namespace {
// An element that eats whatever flies to it.
class Mouth : public ElementOperation {
public:
	bool OnDevourBlock(int element) override
	{
		eaten.push_back(element);
		return true;
	}
	std::vector<int> eaten;

	DESCRIBED(Mouth, ElementOperation)
};
DESCRIBE(Mouth)
}

// Blocks that fly to others.
class Flight : public BoardScene {
protected:
	static constexpr Cell from{20, 20}, to{25, 22};
	static constexpr int Seedling = 601;

	Flight() { AnswerWith({{from, Seedling}, {{19, 20}, Seedling}, {{24, 24}, Seedling}, {to, 643}}); }

	void TakeOff() { ASSERT_TRUE(FlyingBlock::CreateFlyBlock(*BlockAt(from), *BlockAt(to), 0.5f)); }
};

TEST_F(Flight, EndsInWhatTakesItIn)
{
	const Ref<Mouth> mouth = BlockAt(to)->Add<Mouth>();
	TakeOff();
	player.Pass(0.3f);
	player.SavePicture(testing::TempDir() + "/flight.png");
	EXPECT_EQ(At(from), Seedling) << "it is on the board until it lands";
	EXPECT_TRUE(mouth->eaten.empty());
	player.Pass(0.5f);
	EXPECT_EQ(mouth->eaten, std::vector{Seedling});
	EXPECT_EQ(board().Count(), 3);
}

TEST_F(Flight, BeginsAtATapTowardsTheFirstTargetOnTheBoard)
{
	const_cast<QVGame::ElementItem &>(ElementFactory::GetInstance().KindItem(Seedling)).mTargetBlockIds = "608#643";
	BlockAt(from)->Add<FlyToTargetOnClick>();
	const Ref<Mouth> mouth = BlockAt(to)->Add<Mouth>();
	player.Click(PlaceOf(from));
	player.Pass(1.5f);
	EXPECT_EQ(mouth->eaten, std::vector{Seedling});
	EXPECT_EQ(At(from), 0);
}

TEST_F(Flight, CannotBeTouchedPushedOrCombined)
{
	TakeOff();
	EXPECT_FALSE(board().CanPickUp(board().At(from)));
	const PieceId other = board().At({24, 24});
	EXPECT_EQ(board().PlanDrop(other, from).kind, Board::Drop::Refused);
	EXPECT_TRUE(board().CombiningAt(other, {19, 20}).members.empty());
}

TEST_F(Flight, LandsBesideWhatDoesNotWantIt)
{
	TakeOff();
	player.Pass(1.5f);
	EXPECT_EQ(At(from), 0);
	EXPECT_EQ(At({24, 22}), Seedling);
	EXPECT_EQ(board().Count(), 4);
	EXPECT_TRUE(board().CanPickUp(board().At({24, 22})));
}

// The connection was lost, and the server has sent the map again.
TEST_F(Flight, AnotherMapHasItWhereItWas)
{
	TakeOff();
	const PlayerMap *last = TileMapEditorManager::instance->GetMap();
	AnswerWith({});
	ASSERT_NE(TileMapEditorManager::instance->GetMap(), last);
	player.Pass(1);
	EXPECT_EQ(At(from), Seedling);
	EXPECT_EQ(board().Count(), 4);
	EXPECT_TRUE(board().CanPickUp(board().At(from)));
}
