#include "Moves.h"

#include "board/BlockPanel.h"
#include "board/BoardWorkers.h"
#include "board/GameElements.h"
#include "board/TileClouds.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/AwardList.h"
#include "core/NumberLists.h"
#include "elements/CustomerOrders.h"
#include "elements/DevourMeal.h"
#include "elements/Drops.h"
#include "elements/ElementBubble.h"
#include "elements/FreeLayer.h"
#include "elements/ManualAction.h"
#include "elements/OrderDeals.h"
#include "elements/OutputElementOnClick.h"
#include "elements/TimerDisappear.h"
#include "elements/TimerOutputClickable.h"
#include "elements/TuvoLayer.h"
#include "garden/ElementFactory.h"
#include "garden/FoundElements.h"
#include "garden/rules/Search.h"
#include "model/PlayInfoData.h"
#include "tilemap/OrientedBlock.h"

#include <algorithm>
#include <ranges>

namespace {
// Numbers of free cells.
constexpr int VeryLittleRoom = 3, LittleRoom = 8;

const TileMapEditorManager &Scene()
{
	return *TileMapEditorManager::instance;
}
const ElementFactory &Elements()
{
	return ElementFactory::GetInstance();
}
const QVGame::ElementItem &RowOf(int element)
{
	return Elements().KindItem(element);
}
Cell CellOf(PieceId piece)
{
	return TheBoard()->Find(piece)->area.anchor;
}
bool Is(PieceId piece, int element)
{
	const Piece *found = TheBoard()->Find(piece);
	return found && found->element == element;
}

std::vector<PieceId> Movable(std::vector<PieceId> pieces)
{
	std::erase_if(pieces, [](PieceId piece) { return !TheBoard()->CanPickUp(piece); });
	return pieces;
}

template <class T>
Ref<T> PartOf(PieceId piece)
{
	const Ref<Object> block = Scene().Elements()->BlockOf(piece);
	return block ? block->Get<T>() : nullptr;
}

// Returns a free cell beside a group, or else one whose element can step aside.
std::optional<Cell> PlaceBeside(const std::vector<PieceId> &group, PieceId piece)
{
	std::optional<Cell> taken;
	for (PieceId member : group)
		for (Cell way : {Cell{1, 0}, Cell{0, 1}, Cell{-1, 0}, Cell{0, -1}}) {
			const Cell cell = CellOf(member) + way;
			if (TheBoard()->PlanDrop(piece, cell).kind != Board::Drop::Moved)
				continue;
			const Piece *other = TheBoard()->Find(TheBoard()->At(cell));
			if (!other)
				return cell;
			if (other->rule->canCombine)
				taken = cell;
		}
	return taken;
}
}

Moves::Moves(Guest &guest, const Habit &habit, unsigned seed)
	: mGuest(guest), mHabit(habit), mWishes(guest.tables), mChance(seed)
{
}

bool Moves::Make()
{
	mCombined = 0;
	mLacked.clear();
	mWaits.clear();
	if (mHabit.mindsTasks)
		mWishes.Read(mGuest.TasksOfTheDay());
	mRoom = RoomOnBoard();
	if (!Choose())
		return false;
	CombineMore();
	return true;
}

// Makes a move: first what the tasks ask for, then work for the bees, then what gives something that he has never seen;
// otherwise anything.
bool Moves::Choose()
{
	if (TakeWhatFloats() || OpenLand())
		return true;
	const Things open = OpenThings();
	for (int shop : Elements().ShopOrderIDs())
		if (const auto place = open.find(shop); place != open.end() && Serve(shop))
			return true;

	std::vector<std::pair<int, std::vector<PieceId>>> inAnyOrder(open.begin(), open.end());
	std::ranges::shuffle(inAnyOrder, mChance);
	const auto useSome = [&](const auto &isMeant) {
		for (const auto &[element, pieces] : inAnyOrder)
			if (isMeant(element))
				for (PieceId piece : pieces)
					if (Use(element, piece, IsNeeded(element) || (mRoom.free < LittleRoom && pieces.size() < 3))) {
						UseMore(element, pieces);
						return true;
					}
		return false;
	};
	const auto isWork = [](int element) {
		return !RowOf(element).mActionParam.empty() || Elements().isElementShopID(element);
	};
	if (useSome([&](int element) { return mWishes.asked.contains(element); }) ||
		useSome([&](int element) { return mWishes.givers.contains(element); }) || useSome(isWork) || Feed(open) ||
		CombineWanted(open) || CombineBest(open, 5, OnlyNew) || CombineBest(open, 3, OnlyNew))
		return true;
	if (mRoom.free < mRoom.all / 8 && (CombineBest(open, 5) || CombineBest(open, 3)))
		return true;
	const bool combinesFirst = mChance() % 2;
	return (combinesFirst && CombineBest(open, 5)) || useSome([this](int element) { return IsNeeded(element); }) ||
		   useSome(std::not_fn(isWork)) || CombineBest(open, 5) || CombineBest(open, 3) || CombineWithCrystal(open) ||
		   (mRoom.free < LittleRoom && MakeRoom(open));
}

Moves::Things Moves::OpenThings()
{
	Things open;
	for (PieceId piece : TheBoard()->Pieces()) {
		const Piece &one = *TheBoard()->Find(piece);
		const bool isUnderWay = one.isSliding || one.isJoining || one.isAway;
		if (!isUnderWay && TheBoard()->IsOpen(piece) && Scene().Elements()->BlockOf(piece))
			open[one.element].push_back(piece);
	}
	return open;
}

bool Moves::WaitFor(const std::string &what)
{
	mWaits.insert(what);
	return false;
}

// Room

bool Moves::TakeWhatFloats()
{
	if (mRoom.free < VeryLittleRoom)
		return false;
	for (const auto &[number, creature] : FreeLayer::GetInstance().Bubbles())
		if (const Ref<ElementBubble> bubble = creature ? creature->GetObject().Get<ElementBubble>() : nullptr) {
			bubble->ReleaseBubble();
			mGuest.Pass(1);
			return true;
		}
	const Ref<WaterDrop> drop = FindAny<WaterDrop>();
	if (!drop || mRoom.free < std::max(6, mRoom.all / 6))
		return false; // the drop floats on
	if (drop->GetObject().Get<AdWaterDrop>())
		Destroy(drop->GetObject()); // he watches no videos
	else if (drop->CheckMapSpace())
		drop->ReleaseBubble();
	mGuest.Pass(0.8);
	return true;
}

bool Moves::OpenLand()
{
	for (int area : std::set(TheBoard()->GetLand().LockedAreas())) {
		const Ref<OrientedBlock> land = GameElements::Template(area);
		if (!land || !TileClouds::IsBlockCanUnlock(area))
			continue;
		const int price = land->m_UnlockRequireMagicStick;
		if (!mGuest.Pay("land " + std::to_string(area) + " for " + std::to_string(price) + " wands",
				BoardCounters::GetInstance().Get(eP_MagicStick) >= price)) {
			mLacked.emplace(GSProto::enAwardType_Prop, eP_MagicStick);
			WaitFor("wands for land " + std::to_string(area));
			continue;
		}
		Scene().Clouds()->RequstUnlockBlock(area);
		mGuest.Pass(5);
		return true;
	}
	return false;
}

// Uses up the least valuable element, or throws it away, as nothing can be combined any more.
bool Moves::MakeRoom(const Things &open)
{
	for (int level = 1; level <= 3; level++)
		for (const auto &[element, pieces] : open) {
			const QVGame::ElementItem &row = RowOf(element);
			if (!Is(pieces[0], element) || row.mBlockLv != level || row.mNextId <= 0 || row.mBlockCost != 0 ||
				pieces.size() > 2 || Elements().isElementShopID(row.mNextId))
				continue;
			if (!row.mClickEffect.empty()) {
				Tap(pieces[0], 0.5);
				return true;
			}
			Scene().Elements()->RemoveBlockAt(CellOf(pieces[0]));
			mGuest.Pass(0.5);
			return true;
		}
	return WaitFor("room on the board");
}

// Combining

// Combines pieces that lie near each other.
bool Moves::Combine(int element, std::vector<PieceId> pieces, int count)
{
	const Cell first = CellOf(pieces[mChance() % pieces.size()]);
	std::ranges::sort(pieces, {}, [first](PieceId piece) {
		const int x = CellOf(piece).x - first.x, y = CellOf(piece).y - first.y;
		return x * x + y * y;
	});
	pieces.resize(count);
	if (!Gather(pieces))
		mStubborn.insert(element);
	else if (element != elementId::WorkerEgg)
		mCombined = element;
	return true;
}

// Combines these pieces: carries one after the other beside the first one, and the last one onto it. Returns false when
// that does not work.
bool Moves::Gather(const std::vector<PieceId> &pieces)
{
	const PieceId first = pieces.front(), last = pieces.back();
	for (PieceId piece : pieces) {
		if (!TheBoard()->CanPickUp(first) || !TheBoard()->CanPickUp(piece))
			return false;
		const std::vector<PieceId> together = TheBoard()->GroupOf(first, CellOf(first)).members;
		if (piece == last || std::ranges::count(together, piece))
			continue;
		const std::optional<Cell> place = PlaceBeside(together, piece);
		if (!place)
			return false;
		Scene().Elements()->Drop(piece, *place);
		mGuest.Pass(2, 0.5f);
	}
	if (TheBoard()->PlanDrop(last, CellOf(first)).kind != Board::Drop::Combines)
		return false;
	Scene().Elements()->Drop(last, CellOf(first));
	mGuest.Pass(1.2);
	return true;
}

// Combines elements that lead to what he wants: of each chain, the highest of which there are enough.
bool Moves::CombineWanted(const Things &open)
{
	for (int element : mWishes.wanted)
		while ((element = mWishes.Before(element)) != 0) {
			const auto have = open.find(element);
			if (have == open.end() || mStubborn.contains(element))
				continue;
			if (const auto pieces = Movable(have->second); pieces.size() >= 3)
				return Combine(element, pieces, pieces.size() >= 5 ? 5 : 3);
		}
	return false;
}

// Combines what gives something that he has never seen, or else what is worth most, or what there is most of.
bool Moves::CombineBest(const Things &open, int count, Choice choice)
{
	constexpr int EnoughWorkers = 2;
	int best = 0, bestValue = 0;
	const bool byHeap = mChance() % 2;
	for (const auto &[element, pieces] : open) {
		const QVGame::ElementItem &row = RowOf(element);
		const bool isEgg = element == elementId::WorkerEgg;
		const int movable = Movable(pieces).size();
		if (movable < count || mStubborn.contains(element) || !TheBoard()->RuleOf(element) ||
			(!isEgg && (row.mNextId <= 0 || !Elements().IsCanCombine(element))))
			continue;
		const bool isNew = isEgg ? TuvoLayer::GetInstance().Tuvos().size() < EnoughWorkers
								 : FoundElements::IsElementLocked(row.mNextId);
		const int value = 1 + 1000 * isNew + (byHeap ? movable : row.mBlockLv);
		if (value > bestValue && (isNew || choice == Anything))
			best = element, bestValue = value;
	}
	return best && Combine(best, Movable(open.at(best)), count);
}

// Uses a crystal as the third piece of something rare.
bool Moves::CombineWithCrystal(const Things &open)
{
	constexpr int RareLevel = 4;
	const auto crystals = open.find(elementId::UniversalLast);
	if (crystals == open.end())
		return false;
	for (const auto &[element, all] : open | std::views::reverse) {
		const QVGame::ElementItem &row = RowOf(element);
		const std::vector<PieceId> pieces = Movable(all);
		if (row.mNextId > 0 && row.mBlockLv >= RareLevel && pieces.size() >= 2 && !elementId::IsUniversal(element) &&
			Gather({pieces[0], pieces[1], crystals->second[0]}))
			return true;
	}
	return false;
}

// Combines more of the same at once, as that needs no thought.
void Moves::CombineMore()
{
	for (int times = 0; times < 3 && mCombined; times++) {
		const int element = std::exchange(mCombined, 0);
		const Things open = OpenThings();
		const auto left = open.find(element);
		if (left == open.end() || Movable(left->second).size() < 5)
			return;
		mGuest.Pass(mHabit.looking / 3);
		Combine(element, Movable(left->second), 5);
	}
}

// Using things

bool Moves::IsNeeded(int element) const
{
	const QVGame::ElementItem &row = RowOf(element);
	return mWishes.asked.contains(element) ||
		   mGuest.TasksOfTheDay().contains(std::atoi(row.mClickPickupDayTaskType.c_str())) ||
		   std::ranges::any_of(ReadAwardList(row.mClickEffect),
			   [this](const Award &gain) { return mLacked.contains({gain.type, gain.id}); });
}

// Uses a thing, if this makes sense now. Coins, wishes and drops are worth more when they are combined first, so he
// keeps them until he needs them.
bool Moves::Use(int element, PieceId piece, bool isNeeded)
{
	constexpr int Pearl = 1220; // a type of elements; he keeps them for what is made of them
	constexpr float FreeSeconds = 30;
	const QVGame::ElementItem &row = RowOf(element);
	if (row.mBoxCost > 0 || row.mIsDevourer > 0)
		return false; // a box costs diamonds, and an eater is fed
	if (const Ref<TimerDisappear> time = PartOf<TimerDisappear>(piece)) {
		if (row.mElementShowLeftTime.empty() || time->LeftTime() <= 0 || time->LeftTime() > FreeSeconds)
			return false;
		time->FinishImmediately();
		mGuest.Pass(1);
		return true;
	}
	if (PartOf<ManualAction>(piece))
		return LetWork(element, piece);
	if (Elements().ElementShopProducer(element) == element)
		return Serve(element);
	if (PartOf<TimerOutputClickable>(piece))
		return Harvest(element, piece);
	const bool heals = row.mHealthPoint > 0, gives = !row.mClickEffect.empty();
	const bool changes = row.mElementAfterClick != 0 && row.mChangeOnClickInstantly;
	const bool isWaste = heals && !TheBoard()->GetLand().NextSick() && !mWishes.asked.contains(element);
	if ((!heals && !gives && !changes) || isWaste || (row.mNextId > 0 && (heals || gives) && !isNeeded) ||
		row.mLoveHeartParam > 0 || row.mTypeId == Pearl)
		return false;
	Tap(piece, 0.5);
	return !Is(piece, element);
}

// Uses more of the same at once, as that needs no thought.
void Moves::UseMore(int element, const std::vector<PieceId> &pieces)
{
	if (RowOf(element).mClickEffect.empty())
		return;
	int taps = 0;
	for (PieceId piece : pieces)
		if (taps < 4 && Is(piece, element) && Use(element, piece, true)) {
			mGuest.Pass(mHabit.looking / 5);
			taps++;
		}
}

bool Moves::LetWork(int element, PieceId piece)
{
	constexpr int DryBush = 812, Berries = 741, ManyBerries = 12, EnergyForLandscapes = 20;
	const int cost = OpenMap::IsInstanceGame() ? 0 : RowOf(element).mPhysicalCost;
	const int energy = BoardCounters::GetInstance().Get(OpenMap::IsMainGame() ? eP_Energy : eP_ActivityInstanceEnergy);
	if (OpenMap::IsMainGame() && TileMapEditorManager::m_InProgressWorkerNum >= BoardWorkers::GetInstance().Max())
		return WaitFor("bees");
	if (cost > 0 && energy < cost)
		return WaitFor("energy");
	if (element == DryBush && CellsOf(*TheBoard(), Berries).size() >= ManyBerries)
		return false;
	if (cost > 0 && energy < EnergyForLandscapes && Elements().ParkRewardsItem(elementId::KindOf(element)))
		return false;
	Tap(piece, 0);
	const Ref<Object> block = Scene().Elements()->BlockOf(piece);
	const Ref<BlockPanel> panel = block ? block->GetBelow<BlockPanel>() : nullptr;
	if (!panel)
		return false;
	Press(*panel, "OnBtnClick");
	mGuest.Pass(1.6);
	return true;
}

bool Moves::Harvest(int element, PieceId piece)
{
	constexpr std::size_t Many = 8;
	const bool isChest = RowOf(element).mShowConfirmMenu > 0;
	const Ref<OutputElementOnClick> ready = PartOf<OutputElementOnClick>(piece);
	if (!ready || mRoom.free < (isChest ? 6 : 4))
		return false;
	const int gift = ready->GetCurrentOutputBlockId();
	if (!isChest && gift && !mWishes.asked.contains(element) && CellsOf(*TheBoard(), gift).size() >= Many)
		return false;
	Tap(piece, 0.3);
	if (const Ref<Object> block = Scene().Elements()->BlockOf(piece); block && isChest)
		GlobalEventManager::GetInstance().SetEvent(EVENT_CLICK_BLOCK_CONFIRM_OK, block);
	mGuest.Pass(0.9);
	return !PartOf<OutputElementOnClick>(piece); // else there was no room
}

bool Moves::Serve(int shop)
{
	constexpr int LevelOfWanderers = 9;
	const int order = CustomerOrders::CustomerOrderElements(shop);
	const auto &item = Elements().ElementProduceItem(order);
	if (!item || (!mHabit.mindsTasks && PlayInfoData::iCurrentLevel() < LevelOfWanderers) ||
		Ledger::IsUnderway("order " + std::to_string(order)))
		return false;
	const OrderCost cost = CostOf(*item);
	for (const auto &material : cost.missing)
		mLacked.emplace(GSProto::enAwardType_Item, material.iId);
	if (!mGuest.Pay("order " + std::to_string(order), cost.missing.empty()))
		return WaitFor("materials for order " + std::to_string(order));
	BeginOrder(order, cost);
	mGuest.Pass(3);
	return true;
}

bool Moves::Feed(const Things &open)
{
	constexpr int Flowers = 11; // a type of elements; he keeps these
	for (const auto &[eater, places] : open) {
		if (RowOf(eater).mIsDevourer <= 0 || !Is(places[0], eater))
			continue;
		const bool isAsked = mWishes.counted.contains(RowOf(eater).mTypeId);
		for (const auto &[food, pieces] : open) {
			const QVGame::ElementItem &row = RowOf(food);
			const bool isForCombining = row.mNextId > 0 && pieces.size() >= 5 && !isAsked;
			if (row.mTypeId == Flowers || isForCombining || !TheBoard()->CanPickUp(pieces[0]) ||
				!std::ranges::count(Global::SplitToIntArray(row.mTargetBlockIds, '#'), elementId::KindOf(eater)) ||
				!DevourMeal::Of(eater, food).element)
				continue;
			Scene().Elements()->Drop(pieces[0], CellOf(places[0]));
			mGuest.Pass(1.5);
			return true;
		}
	}
	return false;
}

void Moves::Tap(PieceId piece, double seconds)
{
	if (const Ref<Object> block = Scene().Elements()->BlockOf(piece))
		GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_CLICK_BLOCK, block);
	mGuest.Pass(seconds);
}
