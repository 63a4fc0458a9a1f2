#include "model/SignedIn.h"

#include "config/TankFactory.h"
#include "config/Tuvo_Role_Property.h"
#include "engine/Preferences.h"
#include "model/HeroEvents.h"
#include "model/TankSystem.h"

using namespace GSProto;
using testing::ElementsAre;
using testing::Pair;

// What the tables and the server say of heroes, and what follows from it.
class HeroData : public SignedIn {
protected:
	void SetUp() override
	{
		SignedIn::SetUp();
		Add<QVGame::Tank>({.mID = 7,
			.mHp = 120,
			.mTankDefaultSkinID = 71,
			.mQuilty = 1,
			.mIsHero = 1,
			.mIsDisplay = 1,
			.mTendency = 1,
			.mPower = 10,
			.mPowerUp = "1#2#3",
			.mAdvancedUp = "4#5#6",
			.mSuperSkill = "a",
			.mSkill2 = "b"});
		Add<QVGame::Tank>({.mID = 8, .mQuilty = 3, .mIsHero = 1, .mIsDisplay = 1});
		Add<QVGame::PropLvUp>({.mID = 5, .mQuality = 1, .mUpLevelCost = "100#20", .mOrderID = 5});
		Add<QVGame::PropLvUp>({.mID = 5, .mQuality = 2, .mUpLevelCost = "900#30", .mOrderID = 305});
		Add<QVGame::Global>({.mID = enGlobal::KEY_CARD_MAX_PROPLEVEL, .mValue1 = "50"});
		Load();
		heroes = OwnSystem<TankSystem>();
	}

	Ref<TankSystem> heroes;
};

TEST_F(HeroData, PropertiesFollowFromOneAnother)
{
	TankItemInfo hero{.mTankID = 7, .iCurQuilty = 2, .iPropLevel = 5};
	hero.CalculateProperty(Tuvo_Role_Property_Power);
	hero.CalculateProperty(Tuvo_Role_Property_Hp);
	EXPECT_EQ(hero.GetTuvo_Role_Property(Tuvo_Role_Property_Power), 10 + 4 * 2 + 4);
	EXPECT_EQ(hero.GetTuvo_Role_Property(Tuvo_Role_Property_Hp), 120 + 40 * 22);
	hero.AddTuvoRoleProperty(Tuvo_Role_Property_Hp_Percentage, 500);
	for (int i = 0; i < 2; i++) {
		hero.CalculateProperty(Tuvo_Role_Property_Hp_Percentage);
		EXPECT_EQ(hero.GetTuvo_Role_Property(Tuvo_Role_Property_Hp), 1050) << "5 % more, once";
	}
	EXPECT_EQ(TankItemInfo::GetUpgrageValueByQuality("7#x", 1), 7);
	for (int quality : {0, 2, 3})
		EXPECT_EQ(TankItemInfo::GetUpgrageValueByQuality("7#x", quality), 0) << "no number there";
	EXPECT_THAT(TankItemInfo::CompareRole_Property_List({{Tuvo_Role_Property_Power, 5}, {13, 9}},
					{{Tuvo_Role_Property_Power, 8}, {Tuvo_Role_Property_Agile, 2}}),
		ElementsAre(Pair(Tuvo_Role_Property_Power, 3), Pair(Tuvo_Role_Property_Agile, 2)));
}

TEST_F(HeroData, HeroesAreMadeFromWhatTheServerSays)
{
	std::vector<RecordRef<TankInfo>> told;
	for (int level : {9, 8, 7, 6, 5, 4, 3})
		told.emplace_back(TankInfo{.iTankID = 7, .iHealthLv = level, .iQuality = 2});
	EXPECT_EQ(TankSystem::GetRoleResonateLevel(told), 5);
	heroes->mTankItemInfoList =
		TankSystem::GetTankItemInfoListByHeroInfo(told, {}, "me", {TankInfoResonate{.iTankUUID = 6 << 16 | 7}});
	const RecordRef<TankItemInfo> last = heroes->GetTankItemInfo(6 << 16 | 7);
	EXPECT_EQ(last->iHealthLv(), 3);
	EXPECT_EQ(last->iFightLv(), 5) << "he is as strong as the fifth";
	EXPECT_EQ(last->iCurSkin, 71);
	EXPECT_EQ(heroes->GetTankCardNum(), 7);
	EXPECT_EQ(heroes->GetDTankCardNum(), 1);
	EXPECT_EQ(heroes->GetTankItemInfoList(-1, -1).back()->mTankID, 8) << "those to be had come last";
	EXPECT_EQ(heroes->GetBestHeroList().size(), 5u);

	last->iPropLevel = 5;
	last->iHeroChip = 29;
	EXPECT_FALSE(last->IsHeroCanUpgradeForChip());
	last->iHeroChip = 30;
	EXPECT_TRUE(last->IsHeroCanUpgradeForChip());
	EXPECT_FALSE(last->IsHeroCanUpgradeForGold());
}

TEST_F(HeroData, AnswersChangeTheHeroes)
{
	heroes->mTankItemInfoList = {TankItemInfo{.mTankID = 7, .mTankUUID = 7}};
	auto &risen = Hear<EventArgs_PropLvUpEvent>(EVENT_UI_HERO_PROPERTY_UP);
	for (auto [result, level] : {std::pair(1, 20), {0, 9}})
		server->Say({.iCmd = CMD_TANK_PROP_UPGRADE,
			.scTankPropUpgrade =
				CMD_TANK_PROP_UPGRADE_SC{.iResult = result, .iUpgradeType = 4, .iNewLv = level, .iTankUUID = 7}});
	EXPECT_EQ(heroes->mTankItemInfoList[0]->iSuperSkillLv, 9);
	EXPECT_EQ(risen.size(), 1u) << "a refusal changes nothing";

	const auto army = [](int result, int hero) {
		return SCMessage{.iCmd = CMD_SAVE_COMMANDER_TANK,
			.scSaveCommanderTank = CMD_SAVE_COMMANDER_TANK_SC{
				.iResult = result, .lstTankListCommander = {TankInfoCommander{.iTankID = 7, .iTankUUID = hero}}}};
	};
	auto &saved = Hear<int>(EVENT_TUVO_ROLE_ARMY_SAVE);
	server->Say(army(1, 7));
	EXPECT_EQ(saved.size(), 0u);
	server->Say(army(0, 7));
	EXPECT_EQ(saved.size(), 1u);

	auto &places = Hear<EventArgs_EquipUpdate>(EVENT_MAP_EQUIP_REFRESH);
	server->Say({.iCmd = CMD_EQUIPMENT,
		.scEquipment = CMD_EQUIPMENT_SC{.lstEquipmentActionData = {stEquipmentActionData{.iOldUUID = 2 << 16 | 3001},
											stEquipmentActionData{.iOldUUID = 1 << 16 | 3002}}}});
	ASSERT_EQ(places.size(), 1u);
	EXPECT_THAT(places[0].parts, ElementsAre(2, 1));

	OwnProfile()->mCocoaBeans = 12;
	server->Say({.iCmd = CMD_FILL_BULLET, .scFillTank = CMD_FILL_BULLET_SC{.iTankID = 7, .iGold = 3, .iDiamond = 4}});
	EXPECT_EQ(OwnProfile()->mDiamond, 4);
	EXPECT_EQ(OwnProfile()->mCocoaBeans, 12) << "nothing was said of them";
}

TEST_F(HeroData, ADamagedNoteLeavesItsPlaceEmpty)
{
	OwnProfile()->mUUID = "me";
	Preferences::SetText("Pme selectRole_v2", "33|101|2#1|2|9#x|5|1#7|8|-1");
	const auto chosen = TankSystem::LoadSelectHero();
	ASSERT_EQ(chosen.size(), 9u);
	EXPECT_EQ(chosen[2]->iTankUUID, 33);
	EXPECT_EQ(chosen[2]->iTankID, 101);
	EXPECT_EQ(chosen[1]->iTankID, 0);
}
