#pragma once

#include "engine/Record.h"
#include "model/TankItemInfo.h"
#include "records/gs_shared.h"
#include "records/qv_board.h"

#include <tuple>

// The orders in which lists are shown. Sort with std::ranges::stable_sort, so that equal ones stay as they came.

// What an order shop can make, the first to open first.
struct CompareElementOrder {
	using Row = RecordRef<QVGame::ElementProduceItem>;
	bool operator()(const Row &a, const Row &b) const { return a->mUnLockLevel < b->mUnLockLevel; }
};

// The strongest heroes first.
struct CompareHeroInfo {
	using Hero = RecordRef<GSProto::TankInfo>;
	bool operator()(const Hero &a, const Hero &b) const { return a->iHealthLv > b->iHealthLv; }
};
struct CompareHeroItemInfo {
	using Hero = RecordRef<TankItemInfo>;
	static auto Key(const Hero &hero)
	{
		const int level = hero->mIsResonate ? hero->mResonateLevel : hero->iHealthLv;
		return std::tuple(-level, -hero->iCurQuilty, hero->mTankID);
	}
	bool operator()(const Hero &a, const Hero &b) const { return Key(a) < Key(b); }
};
