#include "core/Global.h"
#include "core/NumberLists.h"
#include "core/StraightLines.h"

#include "core/Bezier.h"
#include "core/Serialization.h"
#include "core/SpeedString.h"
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
	EXPECT_THAT(Global::SplitToFloatArray("0.5|-2", '|'), ElementsAre(0.5f, -2));
	for (auto [text, number] : {std::pair("12", 12), {"ff", 255}, {"12x", 0}, {"", 0}})
		EXPECT_EQ(Global::AdvanceAtoi(text), number) << text;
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
	EXPECT_GT(Bezier::GetDirectionAtTime(0, points).y, 0);

	for (BezierType type : {BezierType::Missile, BezierType::Curve, BezierType::Curve1}) {
		const std::vector<Vec3> flight = Bezier::SetStartAndEndPos(points[1], points[3], type);
		EXPECT_EQ(Bezier::GetPointAtTime(0, flight), points[1]);
		EXPECT_EQ(Bezier::GetPointAtTime(1, flight), points[3]);
	}
}

TEST(Helpers, SmoothCurvesGoThroughAllTheirPoints)
{
	const Vec2 points[] = {{0, 0}, {1, 5}, {2, 0}, {3, 5}, {4, 0}};
	for (int i = 0; i <= 4; i++)
		EXPECT_EQ(Bezier::GetPointAtTimeByFixedPoint(i / 4.0f, points), points[i]);
	const Vec2 top = Bezier::GetDirectionAtTimeByFixedPoint(0.25f, points);
	EXPECT_GT(top.x, 0);
	EXPECT_NEAR(top.y, 0, 0.1f) << "no edge";
}

TEST(Helpers, CountsAreWrittenInPlace)
{
	SpeedString text(6);
	const char *place = text.Text().data();
	for (auto [number, digits] : {std::pair(-305, "-305"), {0, "0"}, {123456, "123456"}}) {
		text.Clear();
		text.Append(number);
		EXPECT_EQ(text.Text(), digits);
	}
	EXPECT_EQ(text.Text().data(), place);
	EXPECT_THROW(text.Append("7"), std::length_error);
}

TEST(Helpers, ListsAndMapsTravelAsJson)
{
	const nlohmann::json list = Serialization<int>({1, 2});
	EXPECT_THAT(list.get<Serialization<int>>().ToList(), ElementsAre(1, 2));
	nlohmann::json map = Serialization<int, std::string>({{1, "one"}, {2, "two"}});
	map["values"].erase(1);
	EXPECT_THAT((map.get<Serialization<int, std::string>>().ToDictionary()), ElementsAre(testing::Pair(1, "one")));
}
