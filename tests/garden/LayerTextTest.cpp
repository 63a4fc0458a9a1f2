#include "garden/LayerText.h"
#include "engine/FormatError.h"
#include "engine/Gzip.h"

#include <gmock/gmock.h>
#include <optional>

using testing::ElementsAre;

TEST(LayerText, ComesBackAsItWasPacked)
{
	const LayerGrid layer{3, 2, {601, 0, -1, 0, 100007, 2147483647}};
	EXPECT_EQ(Gunzip(PackLayer(layer), 100), "601,0,-1\n0,100007,2147483647");
	EXPECT_EQ(UnpackLayer(PackLayer(layer), 3, 2).cells, layer.cells);
	EXPECT_TRUE(UnpackLayer("", 3, 2).cells.empty()) << "never saved";
}

TEST(LayerText, IsCheckedWhole)
{
	auto read = [](const std::string &packed) -> std::optional<std::vector<int>> {
		try {
			return UnpackLayer(packed, 2, 2).cells;
		} catch (const FormatError &) {
			return std::nullopt;
		}
	};
	for (const char *whole : {"1,2\n3,4", "1,2\n3,4\n", "1,2,\n3,4\n\n"})
		EXPECT_THAT(read(Gzip(whole)), testing::Optional(ElementsAre(1, 2, 3, 4))) << whole;
	for (const char *whole : {"1,2,0\n3,4,5", "1,2,0\n3,4,5,\n\n"}) {
		const LayerGrid layer = DecodeStringToMapInfo(whole);
		EXPECT_EQ(layer.width, 3) << whole;
		EXPECT_THAT(layer.cells, ElementsAre(1, 2, 0, 3, 4, 5)) << whole;
	}
	EXPECT_TRUE(DecodeStringToMapInfo("").cells.empty());
	EXPECT_THROW(DecodeStringToMapInfo("1,2\n3"), FormatError);
	const std::string wide(100'000, ','), high(100'000, '\n');
	EXPECT_THROW(DecodeStringToMapInfo("1" + wide + "1" + high + "1"), FormatError) << "larger than its text";
	for (const char *damaged : {"1,2", "1,2\n3", "1\n2,3\n4", "1,2\n3,x", "1,2\n3,", "1,2\n,4", "1;2\n3,4",
			 "1,2\n3,99999999999", "1,2,9\n3,4", "1,2\n3,4\n5"})
		EXPECT_EQ(read(Gzip(damaged)), std::nullopt) << damaged;
	EXPECT_EQ(read("1,2\n3,4"), std::nullopt) << "not packed";
	EXPECT_EQ(read(Gzip("1,2\n3,4").substr(0, 20)), std::nullopt) << "cut off";
	EXPECT_EQ(read(Gzip("1,2\n3,4" + std::string(2'000'000, ' '))), std::nullopt) << "no board is so large";
}
