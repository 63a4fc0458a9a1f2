#include "garden/ElementFactory.h"

#include "board/QueueHelp.h"
#include "config/TableFiles.h"
#include "model/ElementNames.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

class ElementTable : public TableFiles {
protected:
	ElementFactory &elements() { return ElementFactory::GetInstance(); }
};

TEST_F(ElementTable, GrowingThingsHaveLevelsByTheirPoints)
{
	constexpr int landscape = 900000, habitat = 800000;
	Add<QVGame::ParkRewards>({.mID = landscape, .mParkReward = "100#1#1#5|250#2#1051#1|300#1#1#7"});
	Add<QVGame::ParkRewards>({.mID = habitat, .mParkReward = "40#1#1#5|90#1#1#5", .mType = 1});
	Add<QVGame::Element>({.mBlockID = habitat, .mMaxPoint = 90});
	Load();
	constexpr struct {
		int id, level, value, max;
	} cases[] = {{landscape + 99, 0, 99, 100}, {landscape + 100, 1, 0, 150}, {landscape + 900, 3, 50, 50},
		{700000, 0, 0, 100}, {habitat + 10, 1, 10, 90}};
	for (const auto &known : cases) {
		const StepProgress progress = elements().GetParkRewardsLevelExp(known.id);
		EXPECT_EQ(progress.completed, known.level) << known.id;
		EXPECT_EQ(progress.value, known.value) << known.id;
		EXPECT_EQ(progress.max, known.max) << known.id;
	}
	EXPECT_TRUE(elements().GetParkRewardsByExp(landscape + 100, landscape + 249).empty());
	const auto awards = elements().GetParkRewardsByExp(landscape + 100, landscape + 300);
	ASSERT_EQ(awards.size(), 2u) << "two levels at once give both their awards";
	EXPECT_EQ(awards[0].iId, 1051);
	EXPECT_EQ(awards[1].iVal, 7);
}

TEST_F(ElementTable, PetsHaveRowsForTheirLevels)
{
	for (int exp : {10, 20})
		Add<QVGame::PetRewards>({.mID = exp, .mPetID = 4201, .mExp = exp});
	Add<QVGame::PetRewards>({.mID = 3, .mPetID = 4202, .mExp = 5});
	Load();
	EXPECT_THAT(elements().PetIDList(), ElementsAre(4201, 4202));
	EXPECT_FALSE(elements().PetRewardsItem(4201, 0));
	EXPECT_EQ(elements().PetRewardsItem(4201, 2)->mExp, 20);
	EXPECT_EQ(elements().GetPetLevel(4201, 9).level, 1);
	EXPECT_EQ(elements().GetPetLevel(4201, 10).level, 2);
	EXPECT_EQ(elements().GetPetLevel(4201, 15).exp, 5);
	EXPECT_EQ(elements().GetPetLevel(4201, 99).level, 2) << "it stays at its last level";
}

// Some texts and sounds have one entry for each look of the activity maps.
TEST_F(ElementTable, NamesAndSoundsFollowTheLook)
{
	Add<QVGame::Element>({.mBlockID = 200000, .mSFX_BeActionTarget = "saw#drill", .mbNewFound = 1});
	Load();
	EXPECT_EQ(elements().GetBeActionTargetSFX(200007, 1), "drill");
	EXPECT_EQ(elements().GetBeActionTargetSFX(200007, 5), "saw");
	EXPECT_TRUE(elements().IsBeNewFound(200007));
	EXPECT_EQ(ElementNameLocID("20601"), 20601);
	for (const char *none : {"", "seedling", "20601#20602"})
		EXPECT_EQ(ElementNameLocID(none), 0) << none;
}

TEST_F(ElementTable, SeriesAreCutIntoTypes)
{
	for (int i = 0; i < 5; i++)
		Add<QVGame::Element>({.mBlockID = 601 + i, .mTypeId = i / 2, .mSeriesTypeId = i == 4 ? 2 : 1});
	Load();
	const auto types = elements().GetElementItemListBySeriesType(1);
	ASSERT_EQ(types.size(), 2u);
	EXPECT_EQ(types[1].back()->mBlockID, 604);
}

TEST(Queue, StandsInRows)
{
	EXPECT_THAT(QueueHelp::CalculateArrangementPos(Vec3(1, 0, 0), 5, 2),
		ElementsAre(Vec3(2, 1, 0), Vec3(0, 1, 0), Vec3(3, -1, 0), Vec3(1, -1, 0), Vec3(-1, -1, 0)));
	EXPECT_TRUE(QueueHelp::CalculateArrangementPos(Vec3(0), 0, 1).empty());
}
