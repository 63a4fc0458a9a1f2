#include "core/Global.h"

#include "core/Bezier.h"
#include "core/ZipHelper.h"
#include "engine/DateTime.h"
#include "engine/FormatError.h"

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
