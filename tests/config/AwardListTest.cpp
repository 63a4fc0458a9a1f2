#include "config/TableFiles.h"

#include "config/GameItem.h"
#include "config/ItemFactory.h"
#include "config/ShopItemInfo.h"
#include "config/Tuvo_Role_Property.h"
#include "model/GameManager.h"
#include "model/OwnPlayer.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pair;

namespace {
ItemFactory &Items()
{
	return ItemFactory::GetInstance();
}

std::string Units(std::string_view list)
{
	std::string text;
	for (const auto &unit : Items().CSVStringToAwardUnitList(list))
		text += std::to_string(unit.iType) + ":" + std::to_string(unit.iId) + "x" + std::to_string(unit.iVal) + " ";
	return text;
}
}

class AwardList : public TableFiles {
protected:
	void SetUp() override
	{
		TableFiles::SetUp();
		for (int id : {1007, 1028, 1502, 3001})
			Add<QVGame::Item>({.mID = id});
		Add<QVGame::Equip>({.mID = 3002, .mEquipProperty1 = "物理攻击增加值#10", .mEquipProperty2 = "?#10"});
	}
};

TEST_F(AwardList, EqualThingsAddUp)
{
	const std::pair<const char *, const char *> cases[] = {
		{"1#1#500#2#1028#30#1#1#100", "1:1x600 2:1028x30 "},
		{"1#1#500#2", "1:1x500 "},
		{"1#1#500#", "1:1x500 "},
		{"1#1", ""},
		{"", ""},
		{"1##5#2#1028#30", "2:1028x30 "},
		{" 1#+1#-5", "1:1x-5 "},
		{"1#1#500#2#1#30", "1:1x500 2:1x30 "},
		{"1#1#2147483647#1#1#1", "1:1x2147483647 "},
	};
	for (auto [list, units] : cases)
		EXPECT_EQ(Units(list), units) << list;
	log.clear();
	EXPECT_EQ(Units("1#gold#5#2#1028#99999999999#7#301#3"), "7:301x3 ");
	EXPECT_THAT(log, ElementsAre(HasSubstr("1#gold#5"), HasSubstr("99999999999")));
}

TEST_F(AwardList, BecomesPicturesAndCells)
{
	Load();
	auto items = Items().CSVStringToItemList("1#1#500#1#1#100#2#3002#1");
	ASSERT_EQ(items.size(), 3u);
	EXPECT_EQ(items[1].Count, 100);
	EXPECT_EQ(items[1].propId, 1);
	EXPECT_EQ(items[1].ID(), 1007);
	EXPECT_EQ(items[2].ID(), 3002);

	std::vector<std::pair<int, int>> kinds;
	for (const ShopItemInfo &row : Items().CSVStringToShopItemList("1#1#5#2#3001#1#2#3000#1#7#301#3#3#9#1#1#99#1"))
		kinds.emplace_back(row.mEnShopType, row.mID);
	EXPECT_THAT(kinds, ElementsAre(Pair(1, 1007), Pair(4, 3001), Pair(1, 3000), Pair(13, 301), Pair(0, 9)));
}

TEST_F(AwardList, EveryAwardHasItsItem)
{
	Load();
	EXPECT_EQ(Items().GetItemOfCounter(12)->mID, 1028);
	EXPECT_EQ(ItemFactory::ItemID2PropID(1028), 12);
	EXPECT_EQ(ItemFactory::ItemID2PropID(1502), -1);
	EXPECT_FALSE(Items().GetItemOfCounter(5));
	EXPECT_EQ(Items().GetItem(8, 1, 1502)->mID, 1502);
	EXPECT_THAT(log, IsEmpty());
	EXPECT_FALSE(Items().GetItem(16, 1, 0));
	EXPECT_FALSE(Items().GetItem(5, 9, 0));
	EXPECT_THAT(log, ElementsAre("未知类型---", "未知类型"));
}

TEST_F(AwardList, EquipmentGrowsWithItsLevel)
{
	Load();
	EXPECT_THAT(Items().GetEquipPropertyDic(3002, 5), ElementsAre(Pair(Tuvo_Role_Property_Damage, 15)));
	EXPECT_THAT(Items().GetEquipPropertyDic(3002, 0), ElementsAre(Pair(Tuvo_Role_Property_Damage, 10)));
	EXPECT_EQ(ItemFactory::GetRobotPropertyEnum("?"), Tuvo_Role_Property_Power);
}
