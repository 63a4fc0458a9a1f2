#include "config/TankFactory.h"
#include "config/TextOf.h"
#include "core/NumberLists.h"
#include "engine/WorldText.h"
#include "support/BoardScene.h"

#include <algorithm>

// A board with a shop, beside which the shopkeeper stands.
class GardenRoles : public BoardScene {
protected:
	GardenRoles() { AnswerWith({{{22, 22}, 216}}); }

	std::vector<Rect> PlacesOf(std::string_view picture)
	{
		Camera::CollectAll();
		std::vector<Rect> places;
		for (const DrawList::Shown &shown : camera().Shown().Entries())
			if (shown.name == picture)
				places.push_back(shown.area);
		return places;
	}
};

TEST_F(GardenRoles, ThrowOneShadeThatFallsAsAllOthersDo)
{
	const std::vector<Rect> figures = PlacesOf("figure_flora"), shades = PlacesOf("figure_shade");
	ASSERT_EQ(figures.size(), 1u);
	ASSERT_EQ(shades.size(), 1u);
	const Rect figure = figures[0], shade = shades[0];
	EXPECT_NEAR(shade.bottom, figure.bottom, 3) << "it begins at the feet";
	EXPECT_GT(shade.right, figure.right) << "it falls to the right";
	EXPECT_LT(shade.top - shade.bottom, (figure.top - figure.bottom) / 2) << "it lies on the ground";
}

TEST_F(GardenRoles, SpeakWhenTapped)
{
	const Rect figure = PlacesOf("figure_flora").at(0);
	EXPECT_TRUE(PlacesOf("bubble").empty());
	player.Click({(figure.left + figure.right) / 2, (figure.bottom + figure.top) / 2});
	player.Pass(0.5f);
	EXPECT_EQ(PlacesOf("bubble").size(), 1u);
	player.Pass(10);
	EXPECT_TRUE(PlacesOf("bubble").empty()) << "it ends by itself";
}

TEST_F(GardenRoles, CanBeReadAtTheSideOfTheView)
{
	const auto worldX = [this](float pixel) { return camera().ScreenToWorld({pixel, 0, 0}).x; };
	Object &view = camera().GetObject();
	view.SetPosition(view.Position() + Vec3(worldX(PlacesOf("figure_flora").at(0).left) - worldX(0), 0, 0));
	player.Pass(0.1f);
	const Rect figure = PlacesOf("figure_flora").at(0);
	ASSERT_LT(figure.left, 20);
	player.Click({(figure.left + figure.right) / 2, (figure.bottom + figure.top) / 2});
	player.Pass(0.5f);
	EXPECT_GT(PlacesOf("bubble").at(0).left, 0);
}

TEST_F(GardenRoles, SayNothingThatIsWiderThanTheirBubble)
{
	const Rect figure = PlacesOf("figure_flora").at(0);
	player.Click({(figure.left + figure.right) / 2, (figure.bottom + figure.top) / 2});
	player.Pass(0.5f);
	const Rect bubble = PlacesOf("bubble").at(0);
	WorldText &words = *BlockAt({22, 22})->GetBelow<WorldText>();
	for (int role : {1, 2})
		for (int line : Global::SplitToIntArray(TankFactory::GetInstance().GetRoleItem(role)->mRoleTalkLocalID, '#')) {
			words.text = TextOf(line);
			Camera::CollectAll();
			const auto shown = camera().Shown().Entries();
			const auto text = std::ranges::find(shown, words.text, &DrawList::Shown::text);
			ASSERT_NE(text, shown.end()) << words.text;
			EXPECT_LT(bubble.left, text->area.left) << words.text;
			EXPECT_GT(bubble.right, text->area.right) << words.text;
		}
}
