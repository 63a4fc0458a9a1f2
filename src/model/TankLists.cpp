// The part of TankSystem that returns heroes to the screens, and creates them from the server's data.

#include "config/ItemFactory.h"
#include "config/TankFactory.h"
#include "config/TextOf.h"
#include "core/BoundedInt.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "garden/ElementFactory.h"
#include "garden/OpenMap.h"
#include "garden/PlayerMap.h"
#include "model/EntityManager.h"
#include "model/EquipSystem.h"
#include "model/HeroFigures.h"
#include "model/ListOrders.h"
#include "model/OwnPlayer.h"
#include "model/Tank.h"
#include "model/TankSystem.h"
#include "records/gs_board.h"

#include <algorithm>
#include <set>

using namespace GSProto;
using HeroRef = RecordRef<TankItemInfo>;

namespace {
constexpr int ChosenHeroes = 9;

// Returns the unique number of a hero: his id in the low 16 bits, and above them his place in the list. Pieces of
// equipment are numbered in the same way.
int UniqueNumber(int id, int place)
{
	return id | place << 16;
}

Type_Card CardOf(const QVGame::TankItem &row)
{
	constexpr int skillCard = 9;
	return row.mNPCType == skillCard ? Type_Card_Skill : Type_Card_Tank;
}

bool IsShown(const RecordRef<QVGame::TankItem> &row)
{
	return row && row->mIsHero == 1 && row->mIsDisplay == 1;
}

const RecordRef<QVGame::TankItem> &RowOf(const HeroRef &hero)
{
	return TankFactory::GetInstance().GetTankItem(hero->mTankID);
}

HeroRef NotOwned(const QVGame::TankItem &row)
{
	return TankItemInfo{.mTankID = row.mID,
		.mEnergyPoint = row.mEnergyPoint,
		.iHeroPos = row.mPositioningShow,
		.mTag = CardOf(row),
		.mIsGet = false,
		.iCurQuilty = row.mQuilty,
		.iCurSkin = row.mTankDefaultSkinID};
}

EquipRef Wearable(const stEquipInfo &worn, int place, int hero)
{
	EquipInfo piece{.mEquipID = worn.iEquipID, .mUUID = UniqueNumber(worn.iEquipID, place), .mOwnerUUID = hero};
	if (piece.mEquipID <= 0)
		return piece;
	const ItemFactory &items = ItemFactory::GetInstance();
	if (const auto &row = items.GetEquipItemByID(piece.mEquipID))
		piece.mQuilty = row->mEquipQuilty;
	piece.mLevel = BoundedInt(worn.iLevel - 1.0);
	piece.mExp = items.GetCurrentExpByTotalExp(worn.iLevelExp, piece.mQuilty, worn.iLevel);
	piece.mFightValue = heroFigures::CalculateFightValue(items.GetEquipPropertyDic(piece.mEquipID, piece.mLevel));
	return piece;
}

// Computes the value of each piece that a hero wears: how much stronger it makes him. BagEquipment.cpp does the same
// for pieces in the bag.
void ValueEquipment(const TankItemInfo &hero)
{
	const Ref<EquipSystem> worn = hero.mTankEntity ? hero.mTankEntity->GetSubSystem<EquipSystem>() : nullptr;
	if (!worn)
		return;
	for (const EquipRef &piece : worn->GetEquipContainer())
		if (piece->mEquipID > 0)
			piece->mFightValue = heroFigures::CalculateTreasureFightValue(hero, piece->mEquipID, piece->mLevel);
}
}

TankSystem::Heroes TankSystem::GetHaveTankItemInfoList(int position) const
{
	Heroes heroes;
	std::ranges::copy_if(mTankItemInfoList, std::back_inserter(heroes),
		[=](const HeroRef &hero) { return position == -1 || hero->iHeroPos == position; });
	std::ranges::stable_sort(heroes, CompareHeroItemInfo());
	return heroes;
}

TankSystem::Heroes TankSystem::GetTankItemInfoList(int type, int rolePosType) const
{
	enum { Owned, ForSale, OutOfReach, Unknown, Kinds };
	Heroes kinds[Kinds];
	std::set<int> known;
	for (const HeroRef &hero : mTankItemInfoList) {
		const auto &row = RowOf(hero);
		if (!IsShown(row))
			continue;
		known.insert(hero->mTankID);
		kinds[hero->mIsGet ? Owned : hero->iHeroChip >= row->mBuyChips ? ForSale : OutOfReach].push_back(hero);
	}
	for (const auto &row : TankFactory::GetInstance().GetTankItemList())
		if (IsShown(row) && !known.contains(row->mID))
			kinds[Unknown].push_back(NotOwned(*row));

	Heroes heroes;
	for (Heroes &kind : kinds) {
		std::ranges::stable_sort(kind, CompareHeroItemInfo());
		heroes.insert(heroes.end(), kind.begin(), kind.end());
	}
	std::erase_if(heroes, [=](const HeroRef &hero) {
		return (type != -1 && hero->mTag != type) || (rolePosType != -1 && hero->iHeroPos != rolePosType);
	});
	return heroes;
}

HeroRef TankSystem::GetTankItemInfo(int iTankeUUID) const
{
	const auto hero =
		std::ranges::find(mTankItemInfoList, iTankeUUID, [](const HeroRef &hero) { return hero->mTankUUID; });
	return hero == mTankItemInfoList.end() ? HeroRef() : *hero;
}

HeroRef TankSystem::GetTankItemInfoByUUID(int iUUID)
{
	const Ref<TankSystem> self = OwnSystem<TankSystem>();
	return self ? self->GetTankItemInfo(iUUID) : HeroRef();
}

Ref<Entity> TankSystem::GetTankEntity(int iTankUUID) const
{
	const HeroRef hero = GetTankItemInfo(iTankUUID);
	return hero ? hero->mTankEntity.get() : nullptr;
}

std::vector<Ref<Entity>> TankSystem::GetTankEntity() const
{
	std::vector<Ref<Entity>> entities;
	for (const HeroRef &hero : mTankItemInfoList)
		entities.emplace_back(hero->mTankEntity.get());
	return entities;
}

const TankItemInfo::Properties *TankSystem::GetTankPropertyDicByUUID(int iUUID) const
{
	const HeroRef hero = GetTankItemInfo(iUUID);
	return hero ? &hero->mTuvo_Role_Property : nullptr;
}

HeroRef TankSystem::GetTankItemInfoTotal(int iTankeID) const
{
	for (const HeroRef &hero : GetTankItemInfoList(-1, -1))
		if (hero->mTankID == iTankeID)
			return hero;
	return {};
}

int TankSystem::GetTankIsCanUp() const
{
	int most = 0;
	for (const HeroRef &hero : GetTankItemInfoList(-1, -1))
		if (hero->mIsGet)
			most = std::max(most, hero->SkillUpRedType());
	return most;
}

TankSystem::Heroes TankSystem::GetBestHeroList() const
{
	constexpr std::size_t wanted = 5;
	Heroes heroes;
	std::ranges::copy_if(mTankItemInfoList, std::back_inserter(heroes),
		[](const HeroRef &hero) { return heroFigures::CalculateFightValue(hero->mTuvo_Role_Property, &*hero) > 0; });
	std::ranges::stable_sort(heroes, CompareHeroItemInfoByFight());
	heroes.resize(wanted);
	for (HeroRef &hero : heroes)
		if (!hero)
			hero.Make();
	return heroes;
}

int TankSystem::GetTankCardNum() const
{
	return std::ranges::count_if(
		mTankItemInfoList, [](const HeroRef &hero) { return hero->mIsGet && bool(RowOf(hero)); });
}

int TankSystem::GetDTankCardNum() const
{
	std::set<int> kinds;
	for (const HeroRef &hero : mTankItemInfoList)
		if (hero->mIsGet && RowOf(hero))
			kinds.insert(hero->mTankID);
	return kinds.size();
}

int TankSystem::GetTankItemCount(int iTankeID) const
{
	return std::ranges::count(mTankItemInfoList, iTankeID, [](const HeroRef &hero) { return hero->mTankID; });
}

// Returns the state by the first of these heroes who wears the skin or has it.
template <class Wears, class Has>
static TankSystem::SkinState SkinStateOf(const TankSystem::Heroes &heroes, int hero, Wears wears, Has has)
{
	TankSystem::SkinState state = TankSystem::SkinState::NoHero;
	for (const HeroRef &owned : heroes) {
		if (owned->mTankID != hero)
			continue;
		if (wears(*owned))
			return TankSystem::SkinState::Worn;
		if (has(*owned))
			return TankSystem::SkinState::Owned;
		state = TankSystem::SkinState::Missing;
	}
	return state;
}

TankSystem::SkinState TankSystem::GetTankSkinState(int iTankSkinID) const
{
	const auto &row = TankFactory::GetInstance().GetTankSkinItemByID(iTankSkinID);
	return SkinStateOf(
		mTankItemInfoList, row ? row->mTankID : 0, [=](const auto &hero) { return hero.iCurSkin == iTankSkinID; },
		[=](const auto &hero) {
			return std::ranges::any_of(hero.mSkinList, [=](const auto &skin) { return skin->iSkinID == iTankSkinID; });
		});
}

TankSystem::SkinState TankSystem::GetTankShellState(int iTankShellID) const
{
	const auto &row = TankFactory::GetInstance().GetTankShellItemByID(iTankShellID);
	return SkinStateOf(
		mTankItemInfoList, row ? row->mTankID : 0, [=](const auto &hero) { return hero.iCurShell == iTankShellID; },
		[=](const auto &hero) { return std::ranges::count(hero.mShellList, iTankShellID) > 0; });
}

std::vector<int> TankSystem::GetCanWearTuvoList(int iTankUUID, int iNowWearTuvoUUID) const
{
	const HeroRef wearer = GetTankItemInfo(iTankUUID);
	if (!wearer || !RowOf(wearer))
		return {};
	auto isOfHisPeople = [people = RowOf(wearer)->mRaceType](int element) {
		const auto &row = ElementFactory::GetInstance().ElementItem(element);
		return row && row->mTuvoType == people;
	};
	std::vector<int> workers;
	for (const HeroRef &hero : mTankItemInfoList)
		if (hero != wearer && !hero->mTuvoList.empty() && isOfHisPeople(hero->mTuvoList.front()->iSpriteID))
			workers.push_back(hero->mTuvoList.front()->iSpriteUUID);
	const std::shared_ptr<PlayerMap> map = OpenMap::Get();
	if (!map)
		return workers;
	for (const auto &worker : map->tuvos)
		if (worker->iUID != iNowWearTuvoUUID && isOfHisPeople(worker->iBlockID) &&
			std::ranges::find(workers, worker->iUID) == workers.end())
			workers.push_back(worker->iUID);
	return workers;
}

int TankSystem::AddTankCheck(const Heroes &oldTankList, const Heroes &newTankList)
{
	if (oldTankList.empty())
		return 0;
	int added = 0;
	for (const HeroRef &hero : newTankList)
		if (std::ranges::none_of(oldTankList, [&](const HeroRef &old) { return old->mTankID == hero->mTankID; }))
			added = hero->mTankID;
	return added;
}

// The Preferences hold the heroes as "number|row|place#...". Damaged entries leave their place empty.
std::vector<RecordRef<TankInfoCommander>> TankSystem::LoadSelectHero()
{
	std::vector<RecordRef<TankInfoCommander>> chosen(ChosenHeroes, TankInfoCommander());
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile)
		return chosen;
	for (const std::string &entry : Split(Preferences::GetText("P" + profile->mUUID + " selectRole_v2"), '#')) {
		const std::vector<std::string> parts = Split(entry, '|');
		if (parts.size() < 3)
			continue;
		const auto number = TryReadInt(parts[0]), row = TryReadInt(parts[1]), place = TryReadInt(parts[2]);
		if (number && row && place && *place >= 0 && *place < ChosenHeroes)
			chosen[*place] = TankInfoCommander{.iTankID = *row, .iTankUUID = *number};
	}
	return chosen;
}

HeroRef TankSystem::GetTankItemInfoByHeroInfo(
	const TankInfo &tankInfo, int index, const std::string &strPlayerUUID, int iResonateLevel)
{
	if (tankInfo.iTankID == 0)
		return {};
	TankItemInfo hero{.mTankID = tankInfo.iTankID,
		.mTankUUID = UniqueNumber(tankInfo.iTankID, index),
		.mOwnCount = 1,
		.mIsGet = !tankInfo.bisLock,
		.iPropLevel = tankInfo.iHealthLv,
		.iCommonAttackLv = tankInfo.iCommonAttackLv,
		.iSuperSkillLv = tankInfo.iSuperSkillLv,
		.iCurSkin = tankInfo.iCurSkin,
		.iCurShell = tankInfo.iCurShell,
		.mSkinList = tankInfo.lstSkinList,
		.mShellList = tankInfo.szShellList,
		.mTuvoList = tankInfo.lstSpriteProp,
		.iTalentID = tankInfo.iTalentID,
		.iHeroChip = tankInfo.iChip,
		.iCapNum = std::max(tankInfo.iCupCnt, 0),
		.iKillPlayerCount = tankInfo.iKillPlayerCount,
		.strPlayerUUID = strPlayerUUID};
	if (const auto &row = TankFactory::GetInstance().GetTankItem(hero.mTankID)) {
		hero.mIcon = row->mUIArtName;
		hero.mName = TextOf(row->mNameLocID);
		hero.iHeroPos = row->mPositioningShow;
		hero.mEnergyPoint = row->mEnergyPoint;
		hero.mTag = CardOf(*row);
		hero.iCurQuilty = tankInfo.iQuality;
		if (hero.iCurSkin == 0)
			hero.iCurSkin = row->mTankDefaultSkinID;
		if (hero.iCurShell == 0)
			hero.iCurShell = row->mTankDefaultShellID;
	}
	if (iResonateLevel > 0) {
		hero.mIsResonate = true;
		hero.mResonateLevel = std::min(
			iResonateLevel, TankFactory::GetInstance().GetPropLvUpMaxLevelByQulity(hero.mTankID, hero.iCurQuilty));
	}
	hero.mTankEntity = CreateEntityFromNetMsg(tankInfo, hero.mTankUUID);
	ValueEquipment(hero);
	return hero;
}

TankSystem::Heroes TankSystem::GetTankItemInfoListByHeroInfo(const ServerHeroes &szTankList, const HeroOrder &strategy,
	const std::string &strPlayerUUID, const std::vector<RecordRef<TankInfoResonate>> &szResonateList)
{
	const int shared = GetRoleResonateLevel(szTankList);
	Heroes heroes;
	for (int i = 0; i < int(szTankList.size()); i++) {
		if (!szTankList[i])
			continue;
		const int number = UniqueNumber(szTankList[i]->iTankID, i);
		const bool isResonating = std::ranges::any_of(
			szResonateList, [=](const auto &resonating) { return resonating->iTankUUID == number; });
		if (HeroRef hero = GetTankItemInfoByHeroInfo(*szTankList[i], i, strPlayerUUID, isResonating ? shared : 0))
			heroes.push_back(std::move(hero));
	}
	if (strategy)
		std::ranges::stable_sort(heroes, strategy);
	else
		std::ranges::stable_sort(heroes, CompareHeroItemInfo());
	return heroes;
}

int TankSystem::GetRoleResonateLevel(ServerHeroes tankInfoList)
{
	constexpr std::size_t fifth = 4;
	std::erase(tankInfoList, RecordRef<TankInfo>());
	if (tankInfoList.empty())
		return -1;
	std::ranges::stable_sort(tankInfoList, CompareHeroInfo());
	return tankInfoList[std::min(fifth, tankInfoList.size() - 1)]->iHealthLv;
}

std::shared_ptr<Entity> TankSystem::CreateEntityFromNetMsg(const TankInfo &tankInfo, int iUUID)
{
	HeroEquipSysCreateCtx worn{.iTankUUID = iUUID};
	for (int i = 0; i < int(tankInfo.lstEquipment.size()); i++)
		worn.equipList.push_back(Wearable(*tankInfo.lstEquipment[i], i, iUUID));
	EntityCreateCtx ctx{.mTankID = tankInfo.iTankID, .mTankUUID = iUUID, .mTankLevel = tankInfo.iLevel};
	ctx.mSubSystemCreateCtx[typeid(EquipSystem)] = worn;
	return EntityManager::CreateTank(ctx, false);
}

void TankSystem::SetGuideTankInfo(int iTankID)
{
	mTankItemInfoList.push_back(TankItemInfo{.mTankID = iTankID, .mOwnCount = 1});
}
