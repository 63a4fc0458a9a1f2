#include "board/TileMap.h"
#include "board/scene/FunctionOperation.h"
#include "board/scene/SceneFortress.h"
#include "board/scene/SceneMarks.h"
#include "core/GlobalEventManager.h"
#include "engine/MeshRenderer.h"
#include "engine/input/Collider.h"
#include "garden/rules/Land.h"
#include "support/BoardScene.h"
#include "support/Scene.h"
#include "tilemap/BlockTemplates.h"
#include "tilemap/OrientedBlock.h"

#include <gtest/gtest.h>

class SceneObjects : public testing::Test {
protected:
	~SceneObjects() override { World::End(); }

	static Ref<Object> Make(std::string_view text)
	{
		const Ref<Object> object = MakeScene(text);
		World::Frame(0.01f);
		return object;
	}
	static void Pass(float seconds)
	{
		for (float passed = 0; passed < seconds; passed += 0.05f)
			World::Frame(0.05f);
	}
};

TEST_F(SceneObjects, OneSwellsWhenItsOwnBlockIsPutDown)
{
	const Ref<Object> block = Make(R"(
object Block
	OrientedBlock
	object Tower
		SceneTower
		object Model
			MeshRenderer
		object jiantou
			active = no
)");
	const Object &model = *block->Find("Tower/Model"), &arrow = *block->Find("Tower/jiantou");
	auto &events = GlobalEventManager::GetInstance();
	events.SetEvent(EVENT_MAP_EDIT_BLOCK_PUT_SUCCESS, EventArgs_MapEditEnd{0, NewObject("Another")});
	Pass(0.25f);
	EXPECT_EQ(model.LocalScale(), Vec3(1));
	events.SetEvent(EVENT_MAP_EDIT_BLOCK_PUT_SUCCESS, EventArgs_MapEditEnd{0, block});
	Pass(0.25f);
	EXPECT_GT(model.LocalScale().y, 1.2f);
	Pass(0.4f);
	EXPECT_EQ(model.LocalScale(), Vec3(1));

	SceneTower &tower = *block->GetBelow<SceneTower>();
	tower.InitSelectedEffect();
	events.SetEvent(EVENT_MAP_EDIT_PICKUP_BLOCK, block);
	EXPECT_TRUE(arrow.IsActive());
	tower.EnableArrowScale();
	Pass(0.1f);
	EXPECT_GT(arrow.LocalScale().x, 1);
	EXPECT_LT(model.Get<MeshRenderer>()->GetColor().r, 0.7f) << "it glows";
	events.SetEvent(EVENT_MAP_EDIT_PICKUP_BLOCK, nullptr);
	EXPECT_FALSE(arrow.IsActive());
	EXPECT_EQ(arrow.LocalScale(), Vec3(1));
	EXPECT_EQ(model.Get<MeshRenderer>()->GetColor(), Color());
}

TEST_F(SceneObjects, ABrickWithoutABoardRestsAndOneWithoutAModelDoesNothing)
{
	const Ref<Object> brick = Make("object Brick\n\tSceneBrick\n\tSceneGround\n");
	EXPECT_FALSE(brick->Get<SceneBrick>()->IsEnabled());
	EXPECT_EQ(brick->Get<SceneBrick>()->Type(), GSProto::enSceneItem_Brick);
	EXPECT_TRUE(brick->Get<SceneGround>()->IsEnabled());
}

TEST_F(SceneObjects, AFortressShowsWhoseItIs)
{
	const Ref<Object> object = Make(R"(
object Fortress
	SceneFortress
		ID = 2
		mDefault = Free
		mRed = Red
		mRedParticleSys = Sparks
	object Free
	object Red
	object Sparks
)");
	EXPECT_FALSE(SceneFortress::Find(1));
	const Ref<SceneFortress> fortress = SceneFortress::Find(2);
	fortress->Reset();
	EXPECT_TRUE(object->Find("Free")->IsActive());
	EXPECT_FALSE(object->Find("Red")->IsActive());
	SceneFortress::FinishFortress(1, 0);
	EXPECT_TRUE(object->Find("Free")->IsActive());
	SceneFortress::FinishFortress(2, 0);
	EXPECT_FALSE(object->Find("Free")->IsActive());
}

TEST_F(SceneObjects, WhatIsThrownLandsOnTheGround)
{
	const SceneGravity way({0, 2, 0}, {4, 0, 0});
	EXPECT_NEAR(way.GetPointAtTime(0.5f).x, 2, 1e-5f);
	EXPECT_NEAR(way.GetPointAtTime(0.5f).y, 2.225f, 1e-5f);
	EXPECT_NEAR(way.GetPointAtTime(1).y, 0, 1e-5f);
	EXPECT_LT(way.GetRotationAtTime(1).y, 0) << "it comes down";
}

TEST_F(SceneObjects, AMapHasBlocksButNoMarksOfBattles)
{
	const Ref<Object> map = Make(R"(
object Map
object Stone
	OrientedBlock
object Start
	OrientedBlock
	object Flag
		ScenePlayerStart
)");
	(*BlockTemplates::m_BlockSet)[1] = FindObject("Stone")->Get<OrientedBlock>();
	(*BlockTemplates::m_BlockSet)[2] = FindObject("Start")->Get<OrientedBlock>();
	for (const int block : {1, 2, 3})
		TileMap::CreateBlockAt(*map, Land(5, 4), {block, 0}, block);
	ASSERT_EQ(map->ChildCount(), 1);
	EXPECT_EQ(map->Child(0).LocalPosition(), Vec3(3, 0, 3));
	EXPECT_EQ(TileMap::GetBlockObjectByWorldPosition(*map, Land(5, 4), map->ToWorld({3.2f, 0, 2.9f})),
		Ref<Object>(map->Child(0)));
	EXPECT_FALSE(TileMap::GetBlockObjectByWorldPosition(*map, Land(5, 4), map->ToWorld({0, 0, 0})));

	const LayerGrid cells = DecodeStringToMapInfo("1,0,1\n2,1,0\n");
	const Ref<Object> whole = MakeScene("object Whole\n"), slow = MakeScene("object Slow\n\tOrientedBlock\n");
	TileMap::InitMap(*whole, cells);
	EXPECT_EQ(whole->ChildCount(), 3);
	TileMap::InitMapAsync(*slow->Get<OrientedBlock>(), cells);
	ASSERT_EQ(slow->ChildCount(), 1) << "a row a frame";
	EXPECT_EQ(slow->Child(0).Name(), "1_1");
	Pass(0.1f);
	EXPECT_EQ(slow->ChildCount(), 3);
}

class FunctionSigns : public BoardScene {};

TEST_F(FunctionSigns, HearTheFingersOnThem)
{
	AnswerWith({});
	MakeScene("object Signs\n\tFunctionManager\n\tobject Shop\n\t\tFunctionOperation\n\t\tBoxCollider\n");
	Object &sign = player.Find("Shop");
	sign.SetPosition(boardView::PlaceOf(board().GetLand(), {20, 20}));
	player.Click(PlaceOf({22, 20}));
	EXPECT_EQ(sign.Get<FunctionOperation>()->PressedAt(), Vec2(0));
	player.Click(PlaceOf({20, 20}));
	EXPECT_EQ(sign.Get<FunctionOperation>()->PressedAt(), PlaceOf({20, 20}));
}
