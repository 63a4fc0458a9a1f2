#pragma once

#include "config/ShopItemInfo.h"
#include "model/EquipInfo.h"
#include "model/HeroFigures.h"
#include "model/TankItemInfo.h"
#include "records/gs_shared.h"
#include "records/qv_board.h"
#include "records/qv_hero.h"

#include <tuple>

// Base class of the orders in which lists are shown. Each compares by its key, and puts nulls first. Sort with
// std::ranges::stable_sort, so that equal rows keep their order.
template <class Order>
struct ListOrder {
	template <class Row>
	bool operator()(const RecordRef<Row> &a, const RecordRef<Row> &b) const
	{
		return a && b ? Order::Key(*a) < Order::Key(*b) : !a && b;
	}

protected:
	// Reverses the order of a number, so that the largest comes first.
	static constexpr int Falling(int number) { return ~number; }
};

// For the products of an order shop: those that open first come first.
struct CompareElementOrder : ListOrder<CompareElementOrder> {
	static int Key(const QVGame::ElementProduceItem &row) { return row.mUnLockLevel; }
};

// For equipment: the best comes first.
struct CompareEquipInfoItemInfo : ListOrder<CompareEquipInfoItemInfo> {
	static auto Key(const EquipInfo &equipment)
	{
		return std::tuple(Falling(equipment.mQuilty), Falling(equipment.mFightValue), equipment.mUUID);
	}
};

// For heroes, the strongest first. CompareHeroInfo sorts the server's records of heroes by level. The next three sort
// the game's own records: by the level at which they fight, which resonance may change; by their own level; and by
// strength. CompareHeroItemRace orders rows of the table by race.
struct CompareHeroInfo : ListOrder<CompareHeroInfo> {
	static int Key(const GSProto::TankInfo &hero) { return Falling(hero.iHealthLv); }
};
struct CompareHeroItemInfo : ListOrder<CompareHeroItemInfo> {
	static auto Key(const TankItemInfo &hero)
	{
		const int level = hero.mIsResonate ? hero.mResonateLevel : hero.iHealthLv();
		return std::tuple(Falling(level), Falling(hero.iCurQuilty), hero.mTankID);
	}
};
struct CompareHeroItemInfo2 : ListOrder<CompareHeroItemInfo2> {
	static auto Key(const TankItemInfo &hero)
	{
		return std::tuple(Falling(hero.iHealthLv()), Falling(hero.iCurQuilty), hero.mTankID);
	}
};
struct CompareHeroItemInfoByFight : ListOrder<CompareHeroItemInfoByFight> {
	static int Key(const TankItemInfo &hero)
	{
		return Falling(heroFigures::CalculateFightValue(hero.mTuvo_Role_Property, &hero));
	}
};
struct CompareHeroItemRace : ListOrder<CompareHeroItemRace> {
	static auto Key(const QVGame::TankItem &hero) { return std::tuple(Falling(hero.mRaceType), hero.mID); }
};

// For rows of the bag and the shop: by the experience that they give when they are used up for forging, from the least
// or from the most; and by quality, from the lowest.
struct CompareForgeInfo : ListOrder<CompareForgeInfo> {
	static int Key(const ShopItemInfo &row) { return row.mForge; }
};
struct CompareForgeInfo2 : ListOrder<CompareForgeInfo2> {
	static int Key(const ShopItemInfo &row) { return Falling(row.mForge); }
};
struct CompareItemInfo : ListOrder<CompareItemInfo> {
	static auto Key(const ShopItemInfo &row) { return std::tuple(row.iQuilty, row.mID); }
};
