#include "model/SignedIn.h"

#include "model/BagSystem.h"
#include "model/EntityManager.h"
#include "model/EquipSystem.h"
#include "model/Tank.h"
#include "model/TankSystem.h"

using namespace GSProto;
using testing::ElementsAre;

// Two heroes who fight alike; the first one wears a sword at place 1.
class Heroes : public SignedIn {
protected:
	void SetUp() override
	{
		SignedIn::SetUp();
		Add<QVGame::Tank>({.mID = 7, .mTendency = 2, .mSuperSkill = "strike#1#9"});
		Add<QVGame::Global>({.mID = enGlobal::KEY_EQUIP_OPENLEVEL, .mValue1 = "1#5#9"});
		for (auto [id, kind, place, quality, damage] :
			{std::tuple(3001, 2, 2, 1, 100), {3002, 4, 2, 3, 200}, {3003, 1, 2, 3, 900}, {3004, 2, 1, 3, 900}})
			Add<QVGame::Equip>({.mID = id,
				.mEquipType = kind,
				.mEquipPart = place,
				.mEquipQuilty = quality,
				.mEquipProperty1 = "物理攻击增加值#" + std::to_string(damage)});
		Load();
		const EquipRef sword = EquipInfo{.mEquipID = 3001, .mUUID = 1 << 16 | 3001, .mOwnerUUID = 7, .mQuilty = 1};
		for (int uuid : {7, 1 << 16 | 7}) {
			EntityCreateCtx ctx{.mTankID = 7, .mTankUUID = uuid};
			ctx.mSubSystemCreateCtx[typeid(EquipSystem)] =
				HeroEquipSysCreateCtx{.iTankUUID = uuid, .equipList = {EquipInfo(), uuid == 7 ? sword : EquipInfo()}};
			const std::shared_ptr<Entity> hero = EntityManager::CreateTank(ctx, false);
			ASSERT_TRUE(hero);
			heroes.emplace_back(
				TankItemInfo{.mTankID = 7, .mTankUUID = uuid, .mIsGet = true, .iPropLevel = 6, .mTankEntity = hero});
		}
		OwnSystem<TankSystem>()->mTankItemInfoList = heroes;
		std::vector<ShopItemRef> rows;
		for (int id : {3001, 3002, 3003, 3004})
			rows.emplace_back(::ShopItemInfo{.mUUID = id, .mID = id, .mEnShopType = enShopItemType_Equip});
		OwnSystem<BagSystem>()->SetBagContiner(rows);
	}

	static std::vector<int> Numbers(const std::vector<EquipRef> &list)
	{
		std::vector<int> numbers;
		for (const EquipRef &equipment : list)
			numbers.push_back(equipment->mUUID);
		return numbers;
	}

	std::vector<RecordRef<TankItemInfo>> heroes;
};

TEST_F(Heroes, WearWhatFitsThem)
{
	const Ref<BagSystem> bag = OwnSystem<BagSystem>();
	EXPECT_THAT(Numbers(bag->GetWearEquipInfoListInBag(7, 1)), ElementsAre(3001, 3002));
	EXPECT_THAT(Numbers(bag->GetWearEquipInfoList(7, 1)), ElementsAre(3002, 3001)) << "the best first";
	EXPECT_THAT(Numbers(bag->GetWearEquipInfoList(1 << 16 | 7, 1)), ElementsAre(3002, 3001, 1 << 16 | 3001))
		<< "others may hand theirs over";
	EXPECT_THAT(Numbers(bag->GetWearEquipInfoListInBag(99, 1)), ElementsAre());
	EXPECT_TRUE(bag->isHaveEquip(1, 1, 2));
	EXPECT_FALSE(bag->isHaveEquip(2, 1, 2));
}

TEST_F(Heroes, AreOfferedBetterEquipmentOncePlacesAreOpen)
{
	const EquipRef sword = EquipSystem::GetEquipByPos(1, 7);
	EquipSystem::Actions actions;
	EXPECT_TRUE(EquipSystem::GetWearStrongerEquipList(*heroes[0], *sword, 1, &actions));
	ASSERT_EQ(actions.size(), 1u);
	EXPECT_EQ(actions[0]->iNewUUID, 3002);
	EXPECT_EQ(actions[0]->iOldUUID, sword->mUUID);
	heroes[0]->iPropLevel = 4;
	EXPECT_FALSE(EquipSystem::GetWearStrongerEquipList(*heroes[0], *sword, 1)) << "the place opens at level 5";

	const Ref<EquipSystem> worn = heroes[0]->mTankEntity->GetSubSystem<EquipSystem>();
	EXPECT_FALSE(heroes[1]->mTankEntity->GetSubSystem<EquipSystem>()->AllTakeOff());
	EXPECT_TRUE(worn->AllTakeOff());
	const auto asked = server->Sent(CMD_EQUIPMENT).csEquipment;
	ASSERT_EQ(asked->lstEquipmentActionData.size(), 1u);
	EXPECT_EQ(asked->lstEquipmentActionData[0]->iOldUUID, sword->mUUID);
	worn->SetEquipByPos(2, sword);
	EXPECT_FALSE(worn->GetEquipByPos(2)) << "there is no such place";
}

TEST_F(Heroes, KeepWhatTheyWearWhenTheBagHasTheSame)
{
	OwnSystem<TankSystem>()->mTankItemInfoList = TankSystem::GetTankItemInfoListByHeroInfo(
		{TankInfo{
			.iTankID = 7, .iHealthLv = 6, .lstEquipment = {stEquipInfo(), stEquipInfo{.iEquipID = 3001, .iLevel = 1}}}},
		{}, "me", {});
	const EquipRef worn = EquipSystem::GetEquipByPos(1, 7);
	ASSERT_TRUE(worn);
	for (auto [bag, isBetter] : {std::pair(3001, false), {3002, true}}) {
		OwnSystem<BagSystem>()->SetBagContiner(
			{::ShopItemInfo{.mUUID = bag, .mID = bag, .mEnShopType = enShopItemType_Equip}});
		EXPECT_EQ(EquipSystem::GetWearStrongerEquipList(*TankSystem::GetTankItemInfoByUUID(7), *worn, 1), isBetter)
			<< bag;
	}
}
