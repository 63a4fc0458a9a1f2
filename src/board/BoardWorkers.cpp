#include "board/BoardWorkers.h"

#include "core/ServerClock.h"
#include "engine/PerRun.h"
#include "garden/ElementFactory.h"
#include "garden/rules/ElementId.h"
#include "model/BagSystem.h"

#include <algorithm>

namespace {
constexpr int OwnWorkers = 2;
constexpr int c_WorkItemId = 2029; // items that are in the bag while these workers stay
constexpr int c_GiftWorkItemId = 2036;

std::int64_t EndTimeOf(int item)
{
	const ShopItemRef row = BagSystem::GetBagItemInfo(item);
	return row ? row->mEndTime : 0;
}

bool NeedsWorker(int element)
{
	if (element == elementId::Worker)
		return true;
	const auto &row = ElementFactory::GetInstance().ElementItem(elementId::KindOf(element));
	return row && row->mHumanCost > 0 && std::ranges::count(row->mElementLeftTime, '#') == 1;
}
}

BoardWorkers &BoardWorkers::GetInstance()
{
	static PerRun<BoardWorkers> workers;
	return *workers;
}

int BoardWorkers::Max() const
{
	const std::int64_t now = ServerClock::GetServerTimeS();
	return OwnWorkers + (mBoughtUntil > 0 && mBoughtUntil >= now) + (mGiftUntil > 0 && mGiftUntil >= now);
}

int BoardWorkers::GiftWorkerLeftTime() const
{
	return ServerClock::SecondsUntil(mGiftUntil);
}

int BoardWorkers::PurchasedWorkerLeftTime() const
{
	return ServerClock::SecondsUntil(mBoughtUntil);
}

void BoardWorkers::ReadBag()
{
	mBoughtUntil = EndTimeOf(c_WorkItemId);
	mGiftUntil = EndTimeOf(c_GiftWorkItemId);
}

int BoardWorkers::CountBusy(const Board &board)
{
	return std::ranges::count_if(
		board.Pieces(), [&](PieceId piece) { return NeedsWorker(board.Find(piece)->element) && board.IsOpen(piece); });
}
