#include "core/Global.h"

#include "core/Bezier.h"
#include "core/EffectTimeScript.h"
#include "core/QVFPSCounter.h"
#include "core/ZipHelper.h"
#include "engine/DateTime.h"
#include "engine/FormatError.h"
#include "engine/World.h"
#include "engine/ui/Label.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

TEST(Helpers, ReadListsOfNumbers)
{
	EXPECT_THAT(Global::SplitToIntArray("", ','), IsEmpty());
	EXPECT_THAT(Global::SplitToIntArray("5", ','), ElementsAre(5));
	EXPECT_THAT(Global::SplitToIntArray("1#-2#3", '#'), ElementsAre(1, -2, 3));
	EXPECT_THROW(Global::SplitToIntArray("1,2,", ','), FormatError);
}

TEST(Helpers, FindWhereALineLeavesARectangle)
{
	const Rect screen{0, 0, 100, 50};
	const std::pair<Vec2, Vec2> cases[] = {{{200, 25}, {100, 25}}, {{50, 100}, {50, 50}}, {{-50, -25}, {0, 0}},
		{{60, 25}, {100, 25}}, {{50, 25}, {50, 25}}};
	for (auto [point, edge] : cases)
		EXPECT_EQ(Global::IntersectionWithRayFromCenter(screen, point), edge) << point.x << " " << point.y;
}

TEST(Helpers, TellTheTimeOnTheWall)
{
	DateTime::SetClock(DateTime(1970, 1, 2), 3600);
	EXPECT_EQ(Global::TimeNowMS(), (24 + 1) * 3600 * 1000);
	DateTime::SetClock();
}

TEST(Helpers, PackTextsForTheServer)
{
	EXPECT_EQ(ZipHelper::ZipString(""), "");
	EXPECT_EQ(ZipHelper::UnzipString(ZipHelper::ZipString("0,601\n地")), "0,601\n地");
	EXPECT_EQ(ZipHelper::UnzipString(ZipHelper::Compress("a\xff")), "a\xef\xbf\xbd");
	EXPECT_EQ(ZipHelper::GZipDecompressString(ZipHelper::GZipCompressString("hello")), "hello");
}

TEST(Helpers, CurvesBeginAndEndAtTheirPoints)
{
	const Vec3 points[] = {{0, 0, 0}, {0, 1, 0}, {1, 1, 0}, {1, 0, 0}};
	const std::pair<float, Vec3> cases[] = {
		{0, points[0]}, {-1, points[0]}, {0.5f, {0.5f, 0.75f, 0}}, {1.2f, points[3]}};
	for (auto [t, place] : cases)
		EXPECT_EQ(Bezier::GetPointAtTime(t, points), place) << t;
	EXPECT_THROW(Bezier::GetPointAtTime(0, {}), std::out_of_range);
}

TEST(Helpers, AnEffectIsShownForItsTimeAgainAndAgain)
{
	Object &effect = NewObject("effect");
	effect.Add<EffectTimeScript>();
	for (int time = 0; time < 2; time++) {
		effect.SetActive(true);
		for (int i = 0; i < 5; i++)
			World::Frame(0.5f);
		EXPECT_TRUE(effect.IsActive());
		World::Frame(0.5f);
		EXPECT_FALSE(effect.IsActive());
	}
	World::End();
}

TEST(Helpers, TheCounterShowsFramesAndSteps)
{
	Object &counter = NewObject("counter");
	Label &label = counter.Add<Label>();
	counter.Add<QVFPSCounter>();
	const std::tuple<float, const char *, Color> cases[] = {
		{64, "64/50", {0, 1, 0}}, {16, "16/50", {1, 1, 0}}, {8, "8/50", {1, 0, 0}}};
	for (auto [rate, text, color] : cases) {
		label.SetText("");
		while (label.Text().empty())
			World::Frame(1 / rate);
		EXPECT_EQ(label.color, color);
		EXPECT_EQ(label.Text(), text);
	}
	World::End();
}
