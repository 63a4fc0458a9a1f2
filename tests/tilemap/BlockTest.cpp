#include "engine/World.h"
#include "support/Scene.h"
#include "tilemap/BlockOrientation.h"
#include "tilemap/BlockSurroundings.h"
#include "tilemap/OrientedBlock.h"
#include "tilemap/QuilletMapBoundObject.h"

#include <gtest/gtest.h>

TEST(Block, GoesOnIntoItsNeighbours)
{
	using enum BlockOrientation;
	const struct {
		const char *filled; // row by row
		BlockOrientation orientation;
	} cases[] = {
		{"... .#. ...", Centre_Alone},
		{"... ##. ...", Right_Alone},
		{"... ### ...", Centre_Horizontal_Surrounded},
		{"### ### ###", Centre_Surrounded},
		{"### ### ##.", Bottom_Right_Inner_Corner},
		{".#. ### .#.", Cross_Hub},
		{"### #.# ###", Empty},
	};
	for (const auto &entry : cases) {
		BlockNeighbours filled{};
		for (int place = 0; place < 9; place++)
			filled[place % 3][place / 3] = entry.filled[place / 3 * 4 + place % 3] == '#';
		EXPECT_EQ(OrientationOf(filled), entry.orientation) << entry.filled;
	}
	for (int bits = 0; bits < 256; bits++) {
		BlockNeighbours filled{};
		filled[1][1] = true;
		for (int place = 0; place < 8; place++)
			filled[(place + (place > 3)) % 3][(place + (place > 3)) / 3] = bits >> place & 1;
		EXPECT_NE(OrientationOf(filled), Default) << bits;
	}
}

namespace {
// A wall along the columns from 0 on, and a lamp on it.
class Wall : public BlockSurroundings {
	BlockNeighbours GetBlockStateFor(int x, int, int, bool) const override
	{
		return {{{false, x > 0, false}, {false, true, false}, {false, true, false}}};
	}
	DESCRIBED(Wall, BlockSurroundings)
};
DESCRIBE(Wall)

struct Lamp : QuilletMapBoundObject {
	void OnObjectEnterBlock(Block &, QuilletMapBoundObject &) override { isOn = true; }
	void OnObjectExitBlock(Block &, QuilletMapBoundObject &) override { isOn = false; }
	bool isOn = false;
	DESCRIBED(Lamp, QuilletMapBoundObject)
};
DESCRIBE(Lamp)
}

TEST(Block, OnAWallKnowsItsPlaceAndWhoComes)
{
	const Ref<Object> object = MakeScene(R"(
object Bricks
	OrientedBlock
		Centre_Alone = /
	BlockSet
		blockSet = [Plain]
	object Plain
		Lamp
)");
	OrientedBlock &block = *object->Get<OrientedBlock>();
	const Ref<BlockSurroundings> wall = NewObject("Wall").Add<Wall>();
	block.BindToMap(0, 0, 0, wall);
	EXPECT_EQ(block.orientation, BlockOrientation::Left_Alone);
	block.BindToMap(1, 0, 0, wall);
	EXPECT_EQ(block.orientation, BlockOrientation::Centre_Horizontal_Surrounded);

	const Ref<Lamp> lamp = block.Centre_Alone->currentObject->Get<Lamp>();
	EXPECT_EQ(lamp->ParentBlock().Get(), &block);
	block.ObjectEnteredBlock(*lamp);
	EXPECT_TRUE(lamp->isOn);
	block.ObjectExitedBlock(*lamp);
	EXPECT_FALSE(lamp->isOn);
	World::End();
}

TEST(Block, ShowsOneOfItsVariants)
{
	Ref<Object> block = MakeScene(R"(
object Flower
	BlockSet
		blockSet = [Spring, Summer, Autumn]
	object Spring
	object Summer
	object Autumn
)");
	Ref<BlockSet> look = block->Get<BlockSet>();
	auto shown = [&](int index) {
		look->SetIndex(index);
		look->Show();
		return look->currentObject->Name();
	};
	EXPECT_EQ(shown(1), "Summer");
	EXPECT_EQ(shown(-1), "Autumn") << "one round too low";
	EXPECT_EQ(shown(5), "Autumn");
	EXPECT_EQ(shown(7), "Spring") << "there is no such season";
	EXPECT_EQ(block->ChildCount(), 4) << "one copy at a time";
	look->Hide();
	EXPECT_EQ(block->ChildCount(), 3);
	World::End();
}

TEST(Block, GetsAndLosesVariants)
{
	const Ref<Object> object = MakeScene(R"(
object Flower
	OrientedBlock
		Centre_Alone = /
	BlockSet
		blockSet = [Spring, Summer]
	object Spring
	object Summer
	object Autumn
)");
	OrientedBlock &block = *object->Get<OrientedBlock>();
	const Ref<Object> spring = object->Find("Spring"), summer = object->Find("Summer"), autumn = object->Find("Autumn");
	for (int times = 0; times < 2; times++)
		block.Editor_AddToBlockSet(autumn);
	std::string seen;
	for (int step = 0; step < 3; step++) {
		block.CycleBlockVariation(1);
		seen += block.Centre_Alone->currentObject->Name() + " ";
	}
	EXPECT_EQ(seen, "Summer Autumn Spring ") << "each is in there once";

	EXPECT_EQ(block.Editor_RemoveFromBlockSet(spring), spring);
	EXPECT_FALSE(block.Editor_RemoveFromBlockSet(spring));
	DestroyNow(Ref<Object>(summer));
	EXPECT_TRUE(block.Centre_Alone->HasBlocks());
	EXPECT_TRUE(block.Centre_Alone->IsDefault());
	block.Editor_RemoveFromBlockSet(autumn);
	EXPECT_FALSE(block.Centre_Alone->HasBlocks());
	EXPECT_FALSE(block.Centre_Alone->IsDefault());
	World::End();
}
