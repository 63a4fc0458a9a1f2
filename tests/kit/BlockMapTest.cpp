#include "engine/Log.h"
#include "engine/draw/Pixels.h"
#include "engine/input/Collider.h"
#include "kit/Drawing.h"
#include "kit/MapChunk.h"
#include "kit/QuilletFunctionalOverlay.h"
#include "tilemap/OrientedBlock.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

class BlockMapTest : public KitTest {};

TEST_F(BlockMapTest, GrowsToAllSidesAndLosesNothing)
{
	const BlockUtilities::Plan plan{.chunkWidth = 2, .chunkHeight = 2};
	BlockMap &map = Draw("##\n.#", plan);
	BlockUtilities::AddBlockToMap(map, NewRock(), {5, 1}, {});
	EXPECT_EQ(Drawing(map), "##....\n.#...#");
	const Ref<Block> corner = map.GetBlockAt({0, 0});
	const Vec3 place = corner->GetObject().Position();

	BlockUtilities::AddBlockToMap(map, NewRock(), {-1, -2}, {});
	EXPECT_EQ(Drawing(map), ".#......\n........\n..##....\n...#...#");
	EXPECT_EQ(CellOf(*corner), (MapCell{2, 2})) << "it counts on from higher numbers";
	EXPECT_EQ(corner->GetObject().Position(), place) << "and stays where it is";
	EXPECT_EQ(map.GetMathematicalCoordinates(place), (MapCell{2, 2}));
	EXPECT_EQ(map.ToString(), "Width: 4 Height: 2\nChunkSetnull,null,null,\nnull,ChunkSetnull,ChunkSet\n");
}

TEST_F(BlockMapTest, ACellComesBackFromItsPlace)
{
	for (GrowthAxis axis : {GrowthAxis::Up, GrowthAxis::Forward}) {
		BlockMap &map = BlockUtilities::CreateBlockMap({.tileScale = {2, 0.5f, 3}, .growthAxis = axis});
		map.GetObject().SetPosition({7, -3, 1});
		for (const MapCell &cell : {MapCell{0, 0, 0}, MapCell{4, 9, 2}, MapCell{-3, -7, -4}}) {
			const Vec3 middle = map.GetMathematicalPosition(cell);
			for (float aside : {-0.45f, 0.0f, 0.45f})
				EXPECT_EQ(
					map.GetMathematicalCoordinates(map.GetObject().ToWorld(middle + map.tileScale * aside)), cell);
			BlockUtilities::AddBlockToMap(map, NewRock(), cell, {});
			const Vec3 wanted = map.GetObject().ToWorld(middle);
			const Vec3 real = map.GetBlockAt(map.GetMathematicalCoordinates(wanted))->GetObject().Position();
			EXPECT_LT(glm::distance(real, wanted), 1e-4f) << cell.x;
		}
	}
	BlockMap &map = Draw("#");
	EXPECT_EQ(map.GetMathematicalPosition({0, 0, 0}), Vec3(2, 2, 0));
	EXPECT_EQ(map.GetMathematicalPosition({4, 4, 1}), Vec3(-2, -2, 1));
}

TEST_F(BlockMapTest, BlocksGoOnIntoTheirNeighbours)
{
	BlockMap &map = Draw("....\n.##.\n....\n....", {.chunkWidth = 4, .chunkHeight = 4});
	auto look = [&map](const MapCell &cell) { return static_cast<OrientedBlock &>(*map.GetBlockAt(cell)).orientation; };
	EXPECT_EQ(look({1, 1}), BlockOrientation::Left_Alone);
	BlockUtilities::RemoveBlockFromMap(map, {2, 1}, true);
	EXPECT_EQ(Drawing(map), "....\n.#o.\n....\n....");
	BlockUtilities::RefreshBlock(map, {2, 1});
	EXPECT_EQ(look({1, 1}), BlockOrientation::Centre_Alone);
	EXPECT_TRUE(map.IsWalkable(2, 1, 0, false));
	EXPECT_FALSE(map.IsWalkable(1, 1, 0, false));
	EXPECT_TRUE(map.IsWalkable(1, 1, 0, true));
	EXPECT_FALSE(map.IsWalkable(4, 1, 0, true)) << "nothing has been built there";

	const BlockNeighbours corner = map.GetBlockStateFor(0, 0, 0, false);
	EXPECT_THAT(corner[0], ElementsAre(true, true, true)) << "what lies outside counts as filled";
	EXPECT_THAT(corner[1], ElementsAre(true, false, false));
	const BlockNeighbours gap = map.GetBlockStateFor(2, 1, 0, true);
	EXPECT_THAT(gap[0], ElementsAre(true, false, true)) << "a gap goes on into gaps";
}

TEST_F(BlockMapTest, WhatIsKnownOfACellStaysWithItsKindOfBlock)
{
	BlockMap &map = Draw("##");
	QuilletFunctionalOverlay &overlay = map.AddFunctionalOverlay();
	auto add = [&](const MapCell &cell) {
		auto &data = NewObject("Price").Add<QuilletFunctionalObject>();
		data.SetParentBlock(map.GetBlockAt(cell));
		overlay.AddData(data);
		return Ref<QuilletFunctionalObject>(data);
	};
	const auto first = add({0, 0}), second = add({1, 0});
	BlockUtilities::AddBlockToMap(map, NewRock(), {0, 0}, {});
	EXPECT_EQ(overlay.GetDataAt({0, 0}), first);
	BlockUtilities::AddBlockToMap(map, NewRock(), {-1, 0}, {});
	EXPECT_EQ(overlay.GetDataAt({5, 0}), first) << "the cells have moved on";
	BlockUtilities::RemoveBlockFromMap(map, {6, 0}, true);
	EXPECT_FALSE(overlay.HasDataAt({6, 0}));
	EXPECT_FALSE(second);

	const auto third = add({5, 0});
	EXPECT_EQ(overlay.GetDataAt({5, 0}), third) << "the later one holds";
	EXPECT_EQ(overlay.RemoveDataAt({5, 0}), third);
	EXPECT_FALSE(overlay.HasDataAt({5, 0}));

	const QuilletTarget door(map.GetBlockAt({5, 0}), map.GetBlockAt({4, 0}));
	map.GetBlockAt({5, 0})->y = 3;
	EXPECT_EQ(door.GetTargetCoordinates(), (MapCell{4, 3}));
}

TEST_F(BlockMapTest, ComesWithAScene)
{
	const Ref<Object> object = MakeScene(R"(
object Wall
	BlockMap
		chunkWidth = 2
		chunkHeight = 1
	object Left
		MapChunk
			chunkPieces = [Left/Stone, Left/Gap]
		object Stone
			OrientedBlock
				retainCollider = no
			BoxCollider
		object Gap
			OrientedBlock
				isNullBlock = yes
			object Sign
	object Below
		MapChunk
			y = 1
			depth = 1
)");
	World::Frame(0.1f);
	BlockMap &map = *object->Get<BlockMap>();
	EXPECT_EQ(Drawing(map), "#o\n..");
	EXPECT_EQ(map.GetBlockAt({1, 0})->GetObject().Position(), Vec3(-0.5f, 0, 0)) << "the map lays them out";
	EXPECT_TRUE(map.GetBlockAt({0, 0})->GetObject().Get<Collider>()->isTrigger);
	EXPECT_EQ(map.GetBlockAt({1, 0})->GetObject().ChildCount(), 0) << "it only held a place";
	EXPECT_FALSE(map.GetChunkAt(0, 1, 1)->GetObject().IsActive()) << "it holds nothing";
	EXPECT_FALSE(map.IsWithinMapBounds({0, 0})) << "the ring of chunks around belongs to nobody";
	map.ShowLayer(1);
	EXPECT_FALSE(map.GetBlockAt({0, 0})->GetObject().IsActiveInHierarchy());
	map.ShowAllLayers();
	EXPECT_TRUE(map.GetBlockAt({0, 0})->GetObject().IsActiveInHierarchy());
	EXPECT_EQ(map.GetChunkAt(0, 1, 5, true), map.GetChunkAt(0, 1, 1));
	EXPECT_FALSE(map.GetChunkAt(0, 1, 0));
}

TEST_F(BlockMapTest, WhatLeavesItComesBackLikeNew)
{
	BlockMap &map = Draw("#");
	map.pool.EnablePooling();
	const Ref<Block> first = map.GetBlockAt({0, 0});
	first->SetVariant(2);
	first->actAsEmptyBlock = true;
	BlockUtilities::RemoveBlockFromMap(map, {0, 0}, false);
	ASSERT_EQ(map.pool.CountOf("Rock"), 1);
	EXPECT_FALSE(first->GetObject().IsActiveInHierarchy());
	map.pool.Destroy(first->GetObject());
	EXPECT_EQ(map.pool.CountOf("Rock"), 1) << "it waits already";

	const Ref<Object> again = map.pool.Instantiate(rock);
	EXPECT_EQ(again, Ref<Object>(first->GetObject()));
	EXPECT_TRUE(again->IsActiveInHierarchy());
	EXPECT_FALSE(first->actAsEmptyBlock);
	BlockUtilities::AddBlockToMap(map, first, {1, 0}, {});
	EXPECT_EQ(static_cast<OrientedBlock &>(*first).Centre_Alone->currentObject->Name(), "Plain");

	DestroyNow(Ref<Component>(first->GetObject().Get<Collider>()));
	BlockUtilities::RemoveBlockFromMap(map, {1, 0}, false);
	EXPECT_TRUE(map.pool.Instantiate(rock)->Get<Collider>()) << "a broken one is not used again";

	map.pool.Destroy(Copy(rock));
	map.pool.EnableAssetExpiry(2);
	map.pool.UpdatePool(1);
	EXPECT_EQ(map.pool.CountOf("Rock"), 1);
	map.pool.UpdatePool(1);
	EXPECT_EQ(map.pool.CountOf("Rock"), 0);

	std::string log;
	const LogListener listener([&](LogLevel, std::string_view line) { log += std::string(line) + "\n"; });
	map.pool.EnableResources();
	map.pool.DEBUG_MODE = true;
	map.pool.Destroy(map.pool.Instantiate(rock));
	map.pool.DisableResources();
	map.pool.Instantiate(rock);
	EXPECT_EQ(log, "Instantiating from prefab when Resource usage is enabled. This is at your discretion.\n"
				   "Instantiating Rock from prefab.\n"
				   "Destroy:1 assets in pool for object: Rock\n"
				   "Instantiate: 0 assets in pool for object: Rock\n");
}

TEST_F(BlockMapTest, ABackgroundGoesOnBehindTheCells)
{
	BlockMap &map = Draw("##");
	Material earth, sky;
	earth.texture = Texture::FromPixels("earth", {1, 1, {0xff805030}});
	sky.texture = Texture::FromPixels("sky", {1, 1, {0xff80a0ff}});
	Backgrounds &backgrounds = map.backgrounds;
	backgrounds.AddBackground(earth);
	backgrounds.AddBackground(sky);
	backgrounds.AddEntryToBackground({{0, 0}, {1, 0}}, "earth");
	const Ref<BackgroundEntry> behind = backgrounds.GetBackgroundEntryForName("earth");
	EXPECT_EQ(behind->WorldSize(), Vec2(2, 1));
	backgrounds.AddEntryToBackground({{1, 0}}, "sky");
	EXPECT_EQ(behind->WorldSize(), Vec2(1, 1)) << "a cell has one background";
	BlockUtilities::AddBlockToMap(map, NewRock(), {-1, 0}, {});
	EXPECT_EQ(backgrounds.GetBackgroundEntryFor({5, 0}), behind);
	backgrounds.RemoveFromBackground({5, 0});
	EXPECT_TRUE(backgrounds.IsBackgroundEmpty("earth"));
	EXPECT_THAT(
		backgrounds.GetSurroundingCoordinates({0, 0}), ElementsAre(MapCell{0, 1}, MapCell{1, 0}, MapCell{1, 1}));
	backgrounds.RemoveBackground("earth");
	EXPECT_FALSE(behind);
	std::vector<int> pieces{1, 3, 5};
	Backgrounds::BumpInts(3, pieces);
	EXPECT_THAT(pieces, ElementsAre(1, 2, 4));
}

TEST_F(BlockMapTest, ABackgroundTakesAnotherShapeUntilItsCellsChange)
{
	BlockMap &map = Draw("###");
	Material earth;
	earth.texture = Texture::FromPixels("earth", {1, 1, {0xff805030}});
	Backgrounds &backgrounds = map.backgrounds;
	backgrounds.AddBackground(earth);
	backgrounds.AddToBackground({{0, 0, 0}, {1, 0, 0}, {2, 0, 1}}, "earth");
	const Ref<BackgroundEntry> behind = backgrounds.GetBackgroundEntryForName("earth");
	EXPECT_EQ(behind->WorldSize(), Vec2(2, 1)) << "one of them lies deeper";

	BackgroundMesh half = *backgrounds.GetBackgroundMesh("earth");
	half.name = "half";
	half.quads.pop_back();
	backgrounds.SetBackgroundMesh(half, "earth");
	EXPECT_FALSE(backgrounds.GetBackgroundMesh("earth"));
	ASSERT_TRUE(backgrounds.GetBackgroundMesh("half"));
	EXPECT_EQ(backgrounds.GetBackgroundMesh("half")->quads, half.quads);
	EXPECT_EQ(behind->WorldSize(), Vec2(1, 1));
	backgrounds.AddToBackground({{2, 0, 0}}, "half");
	EXPECT_EQ(behind->WorldSize(), Vec2(3, 1));
}

TEST_F(BlockMapTest, CanBeWrittenDown)
{
	BlockMap &map = Draw("#.", {.mapName = "Wall", .chunkWidth = 2, .chunkHeight = 1});
	map.GetBlockAt({0, 0})->SetVariant(2);
	const std::string text = BlockUtilities::BlockmapToString(map);
	EXPECT_EQ(text, "Wall^1,1,1^2^1^0^2^1^0^0^Rock%^0%2%0,0,0%^-1%0%1,0,0%^");

	std::string log;
	const LogListener listener([&log](LogLevel, std::string_view line) { log += std::string(line) + '\n'; });
	BlockUtilities::StringToBlockMap(text);
	EXPECT_THAT(log, testing::HasSubstr("Block index: 0 Block variant: 2 Pos: 0,0,0\n"));
	log.clear();
	BlockUtilities::StringToBlockMap("Wall^1,1,1^two^1^0^2^1^0^0^Rock%^");
	EXPECT_THAT(log, testing::HasSubstr("the map ends here"));
}
