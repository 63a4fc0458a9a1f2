#include "board/ActorAI.h"
#include "elements/FreeLayer.h"
#include "garden/ElementFactory.h"
#include "garden/PlayerMap.h"
#include "records/gs_board.h"
#include "support/BoardScene.h"

#include <algorithm>
#include <vector>

// Elements that wait in a bubble over the home board.
class BubbleTest : public BoardScene {
protected:
	BubbleTest()
	{
		AnswerWith({{{20, 20}, 601}, {{21, 20}, 601}});
		bubble = FreeLayer::GetInstance().CreateElementBubble(601, 2, boardView::PlaceOf(board().GetLand(), place));
		player.Pass(0.1f);
	}

	Vec2 PlaceOfBubble() { return Vec2(camera().WorldToScreen(bubble->GetObject().Position())); }
	std::size_t BubblesOfMap() { return TileMapEditorManager::instance->GetMap()->bubbles.size(); }

	const Cell place{22, 23};
	Ref<ActorAI> bubble;
};

TEST_F(BubbleTest, ATapLetsThemOutBesideTheirLike)
{
	player.SavePicture(testing::TempDir() + "/bubble.png");
	player.Click(PlaceOfBubble());
	player.Pass(0.1f);
	EXPECT_EQ(board().Count(), 4);
	EXPECT_EQ(BubblesOfMap(), 0u);
	player.Pass(1);
	EXPECT_FALSE(bubble);
}

TEST_F(BubbleTest, ADoubleClickDoesNotCollectTheCoinBehindIt)
{
	constexpr int Coin = 681;
	TileMapEditorManager::instance->Elements()->CreateBlocksAround({Coin}, place, {});
	player.Pass(2);
	ASSERT_EQ(At(place), Coin);
	const Vec2 where = PlaceOfBubble();
	for (int i = 0; i < 3; i++) {
		player.Click(where);
		player.Pass(0.16f);
	}
	player.Pass(1);
	EXPECT_EQ(BubblesOfMap(), 0u);
	EXPECT_EQ(At(place), Coin);
}

TEST_F(BubbleTest, NoneHidesAnother)
{
	for (int i = 0; i < 3; i++)
		FreeLayer::GetInstance().CreateElementBubble(601, 1, boardView::PlaceOf(board().GetLand(), place));
	std::vector<float> places;
	for (const auto &each : TileMapEditorManager::instance->GetMap()->bubbles)
		places.push_back(each->fPosX);
	std::ranges::sort(places);
	ASSERT_EQ(places.size(), 4u);
	for (int i = 1; i < 4; i++)
		EXPECT_GE(places[i] - places[i - 1], 1);
}

TEST_F(BubbleTest, WhatAWindowSendsFliesToWhereThePlayerLooks)
{
	ElementFactory::SendElementToMap(0);
	EXPECT_EQ(BubblesOfMap(), 1u);
	const Vec3 corner = boardView::PlaceOf(board().GetLand(), {17, 18});
	ElementFactory::SendElementToMap(603, corner);
	ASSERT_EQ(BubblesOfMap(), 2u);
	const RecordRef<GSProto::stBubble> sent = TileMapEditorManager::instance->GetMap()->bubbles.back();
	EXPECT_EQ(sent->iBlockIDs, std::vector{603});
	const Object &shown = FreeLayer::GetInstance().Bubbles().at(sent->iUID)->GetObject();
	const auto way = [&](Vec3 end) {
		return glm::distance(Vec2(shown.Position().x, shown.Position().z), {end.x, end.z});
	};
	player.Pass(0.05f);
	EXPECT_LT(way(corner), 2);
	player.Pass(1);
	EXPECT_LT(way({sent->fPosX, 0, sent->fPosZ}), 0.1f);
}

TEST_F(BubbleTest, ThePlayerMovesItOutOfTheWay)
{
	player.Drag(PlaceOfBubble(), PlaceOf({18, 20}));
	player.Pass(0.1f);
	const GSProto::stBubble &saved = *TileMapEditorManager::instance->GetMap()->bubbles.at(0);
	EXPECT_NEAR(saved.fPosX, 26, 0.1);
	EXPECT_EQ(board().Count(), 2);
}
