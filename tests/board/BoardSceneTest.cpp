#include "support/BoardScene.h"
#include "board/BlockProgress.h"
#include "board/BoardHints.h"
#include "board/BoardSession.h"
#include "board/DropPreview.h"
#include "board/GameElements.h"
#include "board/LegibleFromAfar.h"
#include "core/GlobalEventManager.h"
#include "engine/Bundle.h"
#include "engine/Device.h"
#include "engine/WorldSprite.h"
#include "engine/WorldText.h"
#include "engine/input/Touches.h"
#include "engine/ui/Panel.h"
#include "support/BuildFolder.h"
#include "tilemap/BlockSet.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <optional>

namespace fs = std::filesystem;

TEST_F(BoardScene, ThreeAlikeAreCarriedTogetherAndBecomeOne)
{
	AnswerWith({{{20, 21}, 601}, {{19, 21}, 601}, {{23, 22}, 601}, {{25, 21}, 603}, {{22, 24}, 607}, {{19, 24}, 647}});
	ASSERT_TRUE(TileMapEditorManager::instance->GetBoard());
	player.Press(PlaceOf({23, 22}));
	player.MoveTo(PlaceOf({20, 21}));
	player.Pass(0.2f);
	player.SavePicture(testing::TempDir() + "/carry.png");
	player.Release();
	player.Pass(1.5f);
	player.SavePicture(testing::TempDir() + "/combined.png");
	EXPECT_EQ(board().Find(board().At({20, 21}))->element, 602);
	EXPECT_EQ(board().Count(), 4);
	EXPECT_TRUE(BlockAt({20, 21}));
}

TEST_F(BoardScene, WhatGoesWhileItIsCarriedLeavesAnEmptyHand)
{
	AnswerWith({{{20, 21}, 601}, {{25, 21}, 603}});
	player.Press(PlaceOf({20, 21}));
	player.MoveTo(PlaceOf({20, 23}));
	TileMapEditorManager::instance->Elements()->RemoveBlockAt({20, 21});
	player.Pass(0.1f);
	player.Release();
	player.Drag(PlaceOf({25, 21}), PlaceOf({20, 23}));
	EXPECT_EQ(At({20, 23}), 603);
}

// The view moves by itself in two cases: to show a block, and to make room for what opens at an edge.
TEST_F(BoardScene, AFingerThatComesOnTheWayIsMeantForWhatLayThereBefore)
{
	const auto glideTo = [this](const auto &target) {
		GlobalEventManager::GetInstance().SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, target);
		player.Pass(0.1f);
	};
	const auto carry = [this] { player.Drag(PlaceOf({20, 21}), PlaceOf({20, 23})); };
	AnswerWith({{{20, 21}, 601}, {{25, 23}, 603}});
	glideTo(BlockAt({25, 23}));
	carry();
	player.Pass(1);
	glideTo(Vec2(0, 0.2f));
	carry();
	player.Pass(1);
	EXPECT_TRUE(board().At({20, 21}));
	carry();
	player.Pass(1);
	EXPECT_FALSE(board().At({20, 21}));
}

TEST_F(BoardScene, TheViewWaitsForWhoeverAims)
{
	AnswerWith({{{20, 21}, 601}, {{25, 23}, 603}});
	const Vec2 thing = PlaceOf({20, 21}), goal = PlaceOf({20, 23});
	Input::Pointer(thing + Vec2(40, 0));
	player.Pass(0.1f);
	GlobalEventManager::GetInstance().SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, BlockAt({25, 23}));
	Input::Pointer(thing);
	player.Pass(0.1f);
	player.Drag(thing, goal);
	EXPECT_EQ(PlaceOf({20, 23}), goal);
	player.Pass(1);
	EXPECT_TRUE(board().At({20, 23}));
	EXPECT_LT(glm::distance(PlaceOf({25, 23}), ThisDevice().ScreenSize() / 2.f), 2) << "then it goes";
}

TEST_F(BoardScene, WhatTheMouseLetsGoBeyondTheWindowStaysInSight)
{
	AnswerWith({{{20, 21}, 601}});
	const Vec2 window = ThisDevice().ScreenSize(), block = PlaceOf({20, 21});
	player.Drag(block, {block.x, window.y + 300});
	player.Pass(1);
	ASSERT_FALSE(board().At({20, 21}));
	const Vec2 place = PlaceOf(board().Find(board().Pieces().front())->area.anchor);
	EXPECT_NEAR(place.y, window.y, 40);
}

TEST_F(BoardScene, WhatAWindowCombinesComesTogetherFromEverywhere)
{
	AnswerWith({{{20, 21}, 601}, {{24, 22}, 601}});
	TileMapEdit &blocks = *TileMapEditorManager::instance->Elements();
	EXPECT_FALSE(blocks.UICombine(601, 2)) << "only eggs and gems do";
	EXPECT_FALSE(blocks.MoveAllBlocks({30, 0}));
	EXPECT_TRUE(blocks.MoveAllBlocks({1, 0}));
	EXPECT_EQ(blocks.GetBlock({21, 21})->LocalPosition(), boardView::PlaceOf(board().GetLand(), {21, 21}));
}

TEST_F(BoardScene, BarsOverBlocksTellHowFarTheirWorkIs)
{
	AnswerWith({{{20, 21}, 601}, {{22, 21}, 601}, {{24, 21}, 601}});
	const auto bar = [&](Cell cell) -> BlockProgress & { return *BlockProgress::AddTo(*BlockAt(cell)); };
	BlockProgress &site = bar({20, 21}), &shop = bar({22, 21}), &house = bar({24, 21});
	site.ShowBuilding(1, 4);
	shop.ShowShop(3, 4);
	house.ShowSleep(2, 4, 3);
	player.Pass(0.1f);
	player.SavePicture(testing::TempDir() + "/bars.png");
	const auto share = [](BlockProgress &progress) {
		return progress.GetObject().Find("Root/RedProgress/slider")->Get<WorldSprite>()->size.x / 0.79f;
	};
	EXPECT_FLOAT_EQ(share(site), 0.25f);
	EXPECT_FLOAT_EQ(share(shop), 0.75f);
	EXPECT_FLOAT_EQ(share(house), 0.5f);
	EXPECT_EQ(house.GetObject().GetBelow<WorldText>()->text, "Asleep(3)");
}

TEST_F(BoardScene, ATypeIsWorthWhatWentIntoIt)
{
	AnswerWith({{{20, 21}, 601}, {{24, 22}, 603}, {{26, 22}, 603}, {{28, 22}, 641}});
	board().GetLand().Set({24, 22}, {.fog = 1});
	board().GetLand().Set({26, 22}, {.requiredHealth = 5});
	EXPECT_EQ(GameElements::GetSameTypeBlocksSumLvInMap(board(), 602), 1 + 9) << "sick land does not count, fog does";
	EXPECT_EQ(GameElements::GetSameTypeBlocksSumLvInMap(board(), 799), 0);
}

TEST_F(BoardScene, WhoNeedsSeveralIsShownAKindOfWhichThereAreEnough)
{
	AnswerWith({{{20, 21}, 601}, {{21, 21}, 601}, {{24, 22}, 621}, {{25, 22}, 621}, {{26, 22}, 621}});
	BoardHints &hints = BoardHints::GetInstance();
	EXPECT_TRUE(hints.FindBlockTarget("622#601"));
	EXPECT_FALSE(hints.FindBlockTarget("601#3|621#4"));
	EXPECT_TRUE(hints.FindBlockTarget("601#3|621#3"));
}

// While the finger wanders about, the blocks lean now to one place, now to another.
TEST_F(BoardScene, WhoLeansTowardsADropNeverJumps)
{
	AnswerWith({{{20, 21}, 601}, {{21, 21}, 601}});
	auto &preview = TileMapEditorManager::instance->GetObject().Add<DropPreview>();
	const Ref<Object> shown = BlockAt({20, 21})->Get<BlockSet>()->currentObject;
	float farthest = 0;
	for (const std::optional<Cell> target : {std::optional(Cell{20, 20}), {{20, 22}}, {}}) {
		if (target)
			preview.ShowGroup(board().GetLand(), {{BlockAt({20, 21}), {{20, 21}, 1, 1}}}, *target);
		else
			preview.HideGroup();
		for (int frame = 0; frame < 14; frame++) {
			const Vec3 before = shown->LocalPosition();
			player.Pass(1 / 30.f);
			EXPECT_LT(glm::distance(shown->LocalPosition(), before), 0.1f) << frame;
			farthest = std::max(farthest, glm::length(before));
		}
	}
	EXPECT_GT(farthest, 0.2f);
	EXPECT_EQ(shown->LocalPosition(), Vec3(0));
}

TEST_F(BoardScene, StarsRiseOnlyWhereLettingGoWouldCombine)
{
	AnswerWith({{{20, 20}, 601}, {{21, 20}, 601}, {{23, 22}, 601}});
	const auto places = [] {
		return std::ranges::count_if(FindObject("DropPreview")->Children(),
			[](const Ref<Object> &plane) { return plane->Find("Stars")->IsActiveInHierarchy(); });
	};
	player.Press(PlaceOf({23, 22}));
	player.MoveTo(PlaceOf({23, 21}));
	EXPECT_EQ(places(), 0);
	player.MoveTo(PlaceOf({21, 20}));
	EXPECT_EQ(places(), 2) << "under the carried one and under the one beside it";
	player.MoveTo(PlaceOf({23, 22}));
	EXPECT_EQ(places(), 0);
	player.Release();
}

TEST_F(BoardScene, AnotherPlayersBoardIsOnlyLookedAt)
{
	AnswerWith({{{20, 21}, 601}});
	TileMapEditorManager::instance->SetGuestState(true);
	const Vec2 before = PlaceOf({20, 21});
	player.Drag(before, before + Vec2(100, 0));
	EXPECT_NEAR(PlaceOf({20, 21}).x, before.x + 100, 1) << "a swipe on an element moves the view, too";
	EXPECT_TRUE(board().At({20, 21}));
	TileMapEditorManager::instance->Elements()->CreateBlockNear({20, 21}, 602);
	player.Pass(0.1f);
	EXPECT_FALSE(BoardSession::GetInstance().HasUnsaved());
}

TEST_F(BoardScene, TheLoadingPictureDissolvesOverTheBoardAndGoesWithIt)
{
	const Cell from{20, 21}, to{20, 23};
	AnswerWith({{from, 601}});
	const Ref<Object> picture = FindObject("/Panel");
	ASSERT_TRUE(picture);
	EXPECT_LT(picture->Get<Panel>()->alpha, 1);
	EXPECT_FALSE(IsSceneLoaded("UILoading"));
	player.Press(PlaceOf(from));
	player.MoveTo(PlaceOf(to), 1);
	player.Release();
	EXPECT_TRUE(picture);
	EXPECT_EQ(At(to), 601) << "nobody has to wait for it";

	TileMapEditorManager::LoadSceneSync(eMM_Instancing1);
	player.Pass(0.1f);
	EXPECT_FALSE(picture);
	EXPECT_EQ(player.Find("UILoading/Panel").Get<Panel>()->alpha, 1);
	AnswerWith({}, eMM_Instancing1);
	player.Pass(0.3f);
	EXPECT_FALSE(player.Sees("/Panel"));
}

TEST_F(BoardScene, APanelOverABlockSpringsUpFromTheFirstPictureOn)
{
	AnswerWith({{{20, 21}, 601}});
	BoardHints::GetInstance().ShowArrowHint({22, 0, 23}, 5, nullptr);
	const Object &panel = player.Find("ArrowObj/Tip");
	const float usual = LegibleFromAfar::Scale(camera());
	EXPECT_LT(panel.LocalScale().x, 0.8f * usual);
	player.Pass(0.2f);
	EXPECT_EQ(panel.LocalScale().x, usual);
}

// A game whose list of bundles lacks one with blocks for the boards.
class WithoutBlocks : public PackedGame {
protected:
	WithoutBlocks() : PackedGame("UILogo", Shorten()) { GameRes::Init(); }

private:
	static std::string Shorten()
	{
		const fs::path whole = BuildFolder() + "/data", folder = fs::path(testing::TempDir()) / "without_blocks";
		constexpr char manifest[] = "assetBundleManifest";
		fs::remove_all(folder);
		fs::create_directories(folder / "Android");
		fs::create_symlink(whole / "Resources", folder / "Resources");
		for (const fs::directory_entry &file : fs::directory_iterator(whole / "Android"))
			if (file.path().filename() != manifest)
				fs::create_symlink(file, folder / "Android" / file.path().filename());
		BundleManifest list =
			BundleManifest::FromText(Bundle::Open(whole / "Android" / manifest)->Load(manifest)->bytes);
		std::erase_if(list.bundles, [](const BundleManifest::Entry &bundle) { return bundle.name == "blocks2"; });
		WriteBundle(folder / "Android" / manifest, {{manifest, {AssetKind::Bytes, list.ToText()}}});
		return folder;
	}
};

TEST_F(WithoutBlocks, ThePlayerIsToldAndLedBack)
{
	TileMapEditorManager::LoadSceneSync(eMM_MainGame);
	ASSERT_TRUE(player.PassUntil([this] { return player.Sees("MessageBox"); }));
	EXPECT_THAT(player.Read("MessageBox/Root/Frame/ShowContext1"), testing::StartsWith("Some of the game's files"));
	EXPECT_FALSE(IsSceneLoaded("UILoading"));
	player.Click("MessageBox/Root/Frame/Middle");
	EXPECT_TRUE(player.PassUntil([] { return IsSceneLoaded("UILogo"); }));
}
