/*
 * Checks that the cards announcing four newly found neighbouring things stay readable wherever
 * those things appear on the screen. Each pass sets a screen size, moves the camera to bring the
 * first thing to a chosen spot, fires one event per thing, then measures the resulting cards in
 * the login root's space. The camera shift is undone at the end, as the passes share one game.
 */
#include "screens/home/FoundCard.h"

#include "engine/Device.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/Widget.h"
#include "support/HomeGame.h"

#include <gtest/gtest.h>

struct FoundCards : HomeGame {
	FoundCards() : HomeGame(false, false, 10) {}
};

TEST_F(FoundCards, LieBesideEachOtherOnTheScreen)
{
	const std::vector<std::pair<Cell, int>> things{{{34, 22}, 604}, {{35, 22}, 605}, {{34, 23}, 606}, {{35, 23}, 607}};
	LayOut(things);
	const Ref<Object> screens = FindObject("/UILoginRoot");
	const auto areaOf = [&](const Object &thing) { return screens->ToLocal(thing, Widget::AreaOfAll(thing)); };
	// In the middle, at the right edge, and in three corners.
	constexpr Vec2 places[] = {{0.5f, 0.5f}, {0.98f, 0.5f}, {0.98f, 0.98f}, {0.02f, 0.02f}, {0.02f, 0.98f}};
	// Landscape takes passes 0 to 4 and portrait 5 to 9; pass 7, for example, is portrait with
	// places[2], the corner at 0.98, 0.98.
	for (int place = 0; place < int(2 * std::size(places)); place++) {
		SCOPED_TRACE(place);
		const Vec2 share = places[place % std::size(places)];
		const Vec2 size = place < int(std::size(places)) ? Vec2(1136, 640) : Vec2(640, 1136);
		ThisDevice().SetScreenSize(size);
		player.Pass(0.1f);
		const Rect screen = screens->GetAbove<UIRoot>()->ScreenArea();
		const Rect counters = areaOf(player.Find("UILoginRoot/Panel/Container/TopRight/CurrencyProperty"));
		const Vec2 middle = PlaceOf({34, 22});
		const Ref<Camera> eye = TileMapEditorManager::instance->EditCamera();
		// Adding the ground point under the cell minus the one under the target spot makes the
		// target spot look at the cell.
		eye->GetObject().SetPosition(eye->GetObject().Position() + *eye->ScreenToRay(middle).OnGround() -
									 *eye->ScreenToRay(size * share).OnGround());
		player.Pass(3);
		for (const auto &[cell, element] : things)
			GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_FOUND_NEW_BLOCK, element);
		player.Pass(1.2f);
		player.SavePicture(testing::TempDir() + "/found_cards_" + std::to_string(place) + ".png");
		std::vector<Rect> cards;
		for (const Ref<FoundCard> &card : screens->GetAllBelow<FoundCard>())
			cards.push_back(areaOf(card->GetObject()));
		// Cards left over from an earlier pass would also break this count.
		EXPECT_EQ(cards.size(), things.size());
		for (std::size_t i = 0; i < cards.size(); i++) {
			const Rect seen = Common(cards[i], screen);
			// Clipping to the screen must keep the card's area, within 1 square unit.
			EXPECT_NEAR(seen.Width() * seen.Height(), cards[i].Width() * cards[i].Height(), 1) << "it is cut off";
			EXPECT_TRUE(Common(cards[i], counters).Empty()) << "it lies on the counters";
			for (std::size_t j = 0; j < i; j++)
				EXPECT_TRUE(Common(cards[i], cards[j]).Empty()) << i << " lies over " << j;
		}
		eye->GetObject().SetPosition(eye->GetObject().Position() + *eye->ScreenToRay(size * share).OnGround() -
									 *eye->ScreenToRay(middle).OnGround());
	}
}
