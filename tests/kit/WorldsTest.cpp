#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/draw/Pixels.h"
#include "kit/Drawing.h"
#include "kit/LevelGenerator.h"
#include "kit/StreamingMapColorProfile.h"
#include "kit/StreamingWorld.h"
#include "tilemap/OrientedBlock.h"
#include "tilemap/QuilletMapBoundObject.h"

#include <gmock/gmock.h>

// Worlds that build themselves, and worlds in which only the blocks around one place exist.
class WorldsTest : public KitTest {
protected:
	StreamingMap &NewWorld(int width, int height)
	{
		auto &world = NewObject("World").Add<StreamingMap>();
		world.GenerateMap(width, height, 1, {}, {});
		for (int x = 0; x < width; x++)
			for (int y = 0; y < height; y++)
				world.SetBlockPrefabAt(rock->Get<Block>(), {x, y});
		return world;
	}
	static void PassUntilDrawn(const StreamingMap &world)
	{
		for (int frame = 0; frame < 200 && world.Pending(); frame++)
			World::Frame(0.03f);
		EXPECT_EQ(world.Pending(), 0);
	}
};

TEST_F(WorldsTest, BlocksAreOnlyWhereSomebodyLooks)
{
	StreamingMap &world = NewWorld(10, 5);
	world.DrawMap({2, 2}, 1, true);
	EXPECT_EQ(Drawing(*world.GetMap()), ".....\n.###.\n.###.\n.###.\n.....");
	world.DrawMap({2, 2}, 1, false);
	EXPECT_EQ(world.Pending(), 0) << "nothing has changed";
	EXPECT_TRUE(world.IsOnOuterRim({2, 2}, {2, 4}));
	EXPECT_FALSE(world.IsOnOuterRim({2, 2}, {3, 3}));

	world.DrawMap({7, 0}, 3, false);
	World::Frame(0.03f);
	EXPECT_TRUE(world.GetMap()->GetBlockAt({7, 0})) << "the nearest come first";
	EXPECT_FALSE(world.GetMap()->GetBlockAt({4, 0}));
	PassUntilDrawn(world);
	EXPECT_EQ(Drawing(*world.GetMap()), "....######\n....######\n....######\n.....#####\n..........");
}

TEST_F(WorldsTest, WhoComesBackFindsThingsAsTheyWere)
{
	StreamingMap &world = NewWorld(30, 1);
	BlockMap &map = *world.GetMap();
	auto look = [&map](int x) { return static_cast<OrientedBlock &>(*map.GetBlockAt({x, 0})).GetCurrentVariant(); };
	world.DrawMap({5, 0}, 5, true);
	std::vector<int> looks;
	for (int x = 0; x <= 10; x++)
		looks.push_back(look(x));
	auto &lamp = NewObject("Lamp").Add<QuilletMapBoundObject>();
	lamp.destroyWhenStreaming = false;
	lamp.GetObject().SetParent(static_cast<OrientedBlock &>(*map.GetBlockAt({3, 0})).Centre_Alone->currentObject);
	world.SetBlockPrefabAt(nullptr, {4, 0});

	for (int focus : {20, 5}) {
		world.DrawMap({focus, 0}, 5, false);
		PassUntilDrawn(world);
		EXPECT_TRUE(map.GetBlockAt({3, 0})) << "it would not go";
	}
	EXPECT_FALSE(map.GetBlockAt({4, 0}));
	for (int x : {0, 1, 2, 3, 5, 6, 7, 8, 9, 10})
		EXPECT_EQ(look(x), looks[x]) << x;
	EXPECT_LT(map.GetObject().GetAllBelow<Block>(true).size(), 25u) << "blocks are used again";
}

TEST_F(WorldsTest, ANodeIsSavedByNames)
{
	StreamingMapNode::Dictionary names;
	names.blocks["Rock"] = rock->Get<Block>();
	const StreamingMapNode node(rock->Get<Block>(), 2);
	EXPECT_EQ(node.ToSaveString(','), "Rock,,2,");
	const struct {
		const char *text, *saved;
	} cases[] = {{"Rock,,2,", "Rock,,2,"}, {"Rock,,two,", "Rock,,-1,"}, {"Sand,Sky,1,", ",,1,"}, {"Rock,", ",,-1,"}};
	for (const auto &entry : cases) {
		StreamingMapNode read;
		read.FromSaveString(entry.text, ',', names);
		EXPECT_EQ(read.ToSaveString(','), entry.saved) << entry.text;
	}
}

TEST_F(WorldsTest, APictureBecomesAWorld)
{
	auto &profile = NewObject("Picture").Add<StreamingMapColorProfile>();
	auto &world = profile.GetObject().Add<StreamingMap>();
	world.GenerateMap(1, 1, 1, {}, {});
	profile.map = world;
	constexpr std::uint32_t sky = 0xff80a0ff, haze = 0xff82a2ff, earth = 0xff805030;
	Pixels pixels;
	pixels.width = 3;
	pixels.height = 2;
	pixels.data = {sky, haze, earth, earth, earth, earth};
	profile.texture = Texture::FromPixels("view", pixels);
	profile.SampleColorsFromTexture();
	ASSERT_EQ(profile.colors.size(), 2u) << "haze is sky";
	profile.blocks[1] = rock->Get<Block>();
	profile.GenerateMapFromTexture();
	std::string log;
	const LogListener listener([&log](LogLevel, std::string_view line) { log += line; });
	world.OutputPrefabMap();
	EXPECT_EQ(log, "N,R,\nN,R,\nR,R,\n") << "column by column";

	pixels.data = {earth, earth, earth, earth, earth, earth};
	profile.texture = Texture::FromPixels("view", pixels);
	profile.SampleColorsFromTexture();
	ASSERT_EQ(profile.colors.size(), 1u);
	EXPECT_EQ(profile.blocks[0], rock->Get<Block>()) << "a colour keeps its block";
}

TEST_F(WorldsTest, TheFocusRunsOverAWorldAndBlocksComeAndGo)
{
	SeedRandom(1);
	const Ref<Object> scene = MakeScene(R"(
object Worlds
	StreamingMap
	StreamingRunner
		streamingMap = /
		drawRadius = 0
		runnerStep = 2
		updateRate = 0.1
		bypassQueue = yes
	Runtime_Demo
		levelWidth = 5
		levelHeight = 5
		modificationRate = 0.1
		blockPrefab = Rock
	object Rock
		active = no
		OrientedBlock
)");
	auto &world = *scene->Get<StreamingMap>();
	world.GenerateMap(3, 3, 1, {}, {});
	for (const MapCell &cell : {MapCell{2, 0}, MapCell{0, 2}})
		world.SetBlockPrefabAt(scene->Find("Rock")->Get<Block>(), cell);
	std::string way;
	for (int frame = 0; frame < 60; frame++) {
		World::Frame(0.05f);
		const std::string drawing = Drawing(*world.GetMap()).substr(0, 17);
		const std::size_t block = drawing.find('#');
		if (block != std::string::npos && !way.ends_with(' ' + ToText(block)))
			way += ' ' + ToText(block);
	}
	EXPECT_TRUE(way.starts_with(" 2 12 2 12")) << way;
	EXPECT_THAT(Drawing(*scene->Get<Runtime_Demo>()->createdMap), testing::HasSubstr("o")) << "some have gone";
}

TEST_F(WorldsTest, HillsAreGroundAllTheWayDown)
{
	SeedRandom(1);
	const Ref<Object> hills = MakeScene(R"(
object Hills
	PerlinGenerator
		levelWidth = 20
		blockPrefab = Rock
		useEmptyBlocks = yes
	object Rock
		active = no
		OrientedBlock
)");
	World::Frame(0.03f);
	const std::vector<std::string> rows = Split(Drawing(*hills->Get<PerlinGenerator>()->createdMap), '\n');
	ASSERT_EQ(rows.size(), 10u);
	EXPECT_EQ(rows.back(), std::string(20, '#'));
	for (int y = 1; y < 10; y++)
		for (int x = 0; x < 20; x++)
			EXPECT_FALSE(rows[y - 1][x] == '#' && rows[y][x] != '#') << "a hole at " << x << ", " << y;
	EXPECT_NE(rows[3], rows[6]) << "it is no plain";
}
