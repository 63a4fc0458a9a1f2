#include "engine/input/Touches.h"
#include "kit/DigController.h"
#include "kit/Drawing.h"
#include "kit/PlatformerEntity.h"
#include "kit/SteppingEntity.h"

using QuilletTileMapper::EntityController;

namespace {
class Trap : public QuilletMapBoundObject {
	void OnObjectEnterBlock(Block &, QuilletMapBoundObject &who) override
	{
		static_cast<QuilletTileMapper::Entity &>(who).DestroyEntity();
	}

	DESCRIBED(Trap, QuilletMapBoundObject)
};
DESCRIBE(Trap)
}

TEST(Reservations, BelongToWhoeverTookTheCell)
{
	Reservations taken;
	taken.ReserveBlock(1, "Bees", {2, 3});
	taken.ReserveBlock(2, "Ants", {2, 3});
	taken.ReserveBlock(2, "Ants", {4, 3});
	taken.UnreserveBlock(1, {2, 3});
	EXPECT_TRUE(taken.IsReservedByAny({2, 3})) << "the ant is still there";
	EXPECT_FALSE(taken.IsReserved("Bees", {2, 3}));
	EXPECT_TRUE(taken.IsReserved("Ants", {2, 3}));
	taken.UnreserveAll(2);
	EXPECT_FALSE(taken.IsReservedByAny({2, 3}));
	EXPECT_FALSE(taken.IsReservedByAny({4, 3}));
}

class EntityTest : public KitTest {
protected:
	// Puts a figure of a kind into a cell. `fields` are the lines of its component in the template.
	template <class Kind>
	Kind &Put(BlockMap &map, const MapCell &cell, const std::string &fields = "")
	{
		const std::string name = Kind::StaticDescription().Name();
		const Ref<Object> object = MakeScene("object Figure\n\t" + name + "\n" + fields);
		object->SetPosition(map.GetObject().ToWorld(map.GetMathematicalPosition(cell)));
		Kind &figure = *object->Get<Kind>();
		figure.InitializeEntity(map);
		return figure;
	}
	static void Pass(float seconds)
	{
		for (float passed = 0; passed < seconds; passed += 1 / 30.0f)
			World::Frame(1 / 30.0f);
	}
	// Returns the cells through which a figure comes, each as its column and row.
	static std::string Way(const QuilletTileMapper::Entity &figure, float seconds)
	{
		std::string way;
		for (float passed = 0; passed < seconds; passed += 1 / 30.0f) {
			const std::string cell = ToText(figure.Cell().x) + ToText(figure.Cell().y) + ' ';
			if (!way.ends_with(cell))
				way += cell;
			World::Frame(1 / 30.0f);
		}
		return way;
	}
	static bool IsTaken(const MapCell &cell) { return !EntityController::GetInstance().CanMoveTo(cell); }
};

TEST_F(EntityTest, APatrolGoesToAndFroAndWaitsWhereItIsShutIn)
{
	BlockMap &map = Draw("#...#");
	const char *fields = "\t\tpatrolAxis = horizontal\n\t\ttimeToMoveSingleTile = 0.2\n";
	auto &guard = Put<OCDPatrollingEntity>(map, {1, 0}, fields);
	EXPECT_EQ(Way(guard, 1.3f), "10 20 30 20 10 20 30 ");

	auto &other = Put<OCDPatrollingEntity>(map, {1, 0}, fields);
	Pass(2);
	EXPECT_NE(guard.Cell(), other.Cell()) << "they do not run into each other";
	const MapCell place = other.Cell();
	other.DestroyEntity();
	EXPECT_FALSE(IsTaken(place));
	Pass(0.5f);
	BlockUtilities::AddBlockToMap(map, NewRock(), guard.Cell() + MapCell{1, 0}, {});
	BlockUtilities::AddBlockToMap(map, NewRock(), guard.Cell() - MapCell{1, 0}, {});
	Pass(0.5f);
	const MapCell cell = guard.Cell();
	Pass(1);
	EXPECT_EQ(guard.Cell(), cell);
	EXPECT_TRUE(IsTaken(cell));
	DestroyNow(Ref<Object>(guard.GetObject()));
	EXPECT_FALSE(IsTaken(cell)) << "it has gone with its scene";
}

TEST_F(EntityTest, AWalkerFindsHisWay)
{
	BlockMap &map = Draw(".#.\n.#.\n...", {.chunkWidth = 3, .chunkHeight = 3});
	auto &walker = Put<PathingEntity>(map, {0, 0}, "\t\ttimeToMoveSingleTile = 0.1\n");
	ASSERT_TRUE(walker.WalkTo({2, 0}));
	EXPECT_EQ(Way(walker, 1.5f), "00 01 02 12 22 21 20 ");
	EXPECT_FALSE(walker.WalkTo({1, 0})) << "there is a block";
}

TEST_F(EntityTest, ABlockMayEndWhoeverComesOntoIt)
{
	BlockMap &map = Draw("...");
	const Ref<Block> floor = MakeScene("object Floor\n\tOrientedBlock\n\t\tCentre_Alone = /\n\tBlockSet\n"
									   "\t\tblockSet = [Snare]\n\tobject Snare\n\t\tTrap\n")
								 ->Get<Block>();
	floor->actAsEmptyBlock = true;
	BlockUtilities::AddBlockToMap(map, floor, {1, 0}, {});
	const Ref<PathingEntity> walker = Put<PathingEntity>(map, {0, 0}, "\t\ttimeToMoveSingleTile = 0.1\n");
	ASSERT_TRUE(walker->WalkTo({2, 0}));
	Pass(0.5f);
	EXPECT_FALSE(walker);
	EXPECT_FALSE(IsTaken({1, 0}));
}

TEST_F(EntityTest, ARoamerClimbsDropsAndTurns)
{
	// By default, a roamer falls two cells at most, and climbs one.
	const std::string fields = "\t\tchanceToIdle = -1\n";
	BlockMap &map = Draw("......\n.....#\n..#..#\n######");
	auto &roamer = Put<FreeRoamPlatformEntity>(map, {0, 2}, fields);
	const std::string way = Way(roamer, 8);
	EXPECT_TRUE(way.starts_with("02 12 11 21 31 32 42 32 ")) << way;
	EXPECT_NE(way.find("32 31 21 "), std::string::npos) << "and back over the block: " << way;
}

TEST_F(EntityTest, TheDiggerDigsWhereHeLooks)
{
	BlockMap &map = Draw("....\n.#..\n####\n####", {.chunkWidth = 4, .chunkHeight = 4});
	World::SetInput([] { Input::HandOn(); });
	auto press = [](char key, float seconds) {
		Input::Hold(key, true);
		Pass(seconds);
		Input::Hold(key, false);
		Pass(0.7f);
	};
	auto dig = [] {
		Input::Letter('f');
		Pass(0.1f);
	};
	auto &digger = Put<DigController>(map, {3, 1});
	press('a', 0.6f);
	EXPECT_EQ(digger.Cell(), (MapCell{2, 1})) << "a block holds him up";
	dig();
	EXPECT_EQ(Drawing(map), "....\n....\n####\n####");
	press('s', 0.1f);
	dig();
	Pass(0.5f);
	EXPECT_EQ(Drawing(map), "....\n....\n##.#\n####");
	EXPECT_EQ(digger.Cell(), (MapCell{2, 2})) << "he falls into the hole";
	press('w', 0.1f);
	EXPECT_EQ(digger.Cell(), (MapCell{2, 2})) << "and lands in it again";
	EXPECT_TRUE(EntityController::GetInstance().HasCollidedWithPlayer({2, 2}));
	World::SetInput(nullptr);
}
