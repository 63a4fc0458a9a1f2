#include "Guest.h"

#include "board/GameElements.h"
#include "board/TileClouds.h"
#include "board/TileMapEditorManager.h"
#include "config/DailyTaskFactory.h"
#include "config/ItemFactory.h"
#include "core/LocalConstKey.h"
#include "core/NumberLists.h"
#include "engine/Services.h"
#include "garden/ElementFactory.h"
#include "garden/FoundElements.h"
#include "garden/PlayerMap.h"
#include "login/LoginManager.h"
#include "model/Ledger.h"
#include "model/MarketGoods.h"
#include "model/OpenFunctions.h"
#include "model/PlayInfoData.h"
#include "model/ShopFactory.h"
#include "platform/HomeTill.h"
#include "screens/economy/FenroRotaryScript.h"
#include "screens/economy/FenroStoreItemScript.h"
#include "screens/economy/FenroStoreScript.h"
#include "screens/economy/ShopGoods.h"
#include "screens/home/FenroDailyTaskScript.h"
#include "screens/home/FenroLoginRewardScript.h"
#include "screens/home/UIDayTaskItemScript.h"
#include "tilemap/OrientedBlock.h"
#include "tutorial/GuideManager.h"
#include "tutorial/GuidePanelScript.h"
#include "ui/QVGridScript.h"
#include "ui/SignInScript.h"
#include "windows/HomeScreen.h"
#include "windows/UIRootCacheManager.h"

#include <stdexcept>
#include <utility>

namespace {
// The tests' server begins on a Wednesday at ten; the guest comes on a Tuesday at eight.
constexpr double UntilFirstMorning = (12 * 24 + 22) * 3600.0;

constexpr double ReadingSeconds = 5; // for each window that opens by itself
constexpr int LevelOfDailyTasks = 5;
constexpr int LittleEnergy = 60;

int CountOf(ePropId counter)
{
	return BoardCounters::GetInstance().Get(counter);
}

bool BoardStands()
{
	return TileMapEditorManager::instance && TileMapEditorManager::instance->GetBoard();
}

// The magic wands to save: those that the lands of the next levels cost, and a few for the other maps.
int WandsToKeep()
{
	constexpr int ForOtherMaps = 40, LevelsAhead = 3;
	int wands = ForOtherMaps;
	for (int area : TileMapEditorManager::instance->GetBoard()->GetLand().LockedAreas())
		if (const Ref<OrientedBlock> land = GameElements::Template(area);
			land && land->m_UnlockLevel <= PlayInfoData::iCurrentLevel() + LevelsAhead)
			wands += land->m_UnlockRequireMagicStick;
	return wands;
}

// Whether magic wands are missing for some land that the player could open now.
bool LacksWands()
{
	return std::ranges::any_of(
		std::set(TileMapEditorManager::instance->GetBoard()->GetLand().LockedAreas()), [](int area) {
			const Ref<OrientedBlock> land = GameElements::Template(area);
			return land && TileClouds::IsBlockCanUnlock(area) &&
				   land->m_UnlockRequireMagicStick > CountOf(eP_MagicStick);
		});
}
}

void Press(Component &part, std::string_view operation)
{
	const Operation *found = part.GetDescription().FindOperation(operation);
	if (!found)
		throw std::logic_error("no button does " + std::string(operation));
	found->call(&part, {});
}

Room RoomOnBoard()
{
	Room room;
	const Board &board = *TileMapEditorManager::instance->GetBoard();
	const Land &land = board.GetLand();
	for (Cell cell; cell.y < land.Height(); cell.y++)
		for (cell.x = 0; cell.x < land.Width(); cell.x++)
			if (land.IsOpen(cell)) {
				room.all++;
				room.free += board.At(cell) == 0;
			}
	return room;
}

Guest::Guest(const Habit &habit) : tables(GameData::Load(ShippedFolder())), mHabit(habit)
{
	SetService<Purchases>(std::make_unique<HomeTill>());
	server.PassTime(UntilFirstMorning);
	server.atFrameEnd = [this] {
		mNow += Time::UnscaledDelta();
		if (!mIsAtWindow)
			CloseWindows();
	};
}

void Guest::Open(double time)
{
	if (time > mNow)
		server.PassTime(time - std::exchange(mNow, time));
	LoadScene("UILogo");
	const bool isThere = PassUntil(
		[] {
			Preferences::SetInt(LocalConstKey::NewGuide, 0); // he knows how to play
			return BoardStands();
		},
		120);
	if (!isThere)
		throw std::runtime_error("no board comes");
	for (int guide = 0; guide < enGuide_GuideMax; guide++)
		GuideManager::GetInstance().ReMoveGuideClient(guide, false);
	homeScreen::ShowAllDoors();
	PassUntil([] { return BoardCounters::GetInstance().IsKnown(eP_Gold); }, 20);
	Pass(1);
	mSpent = 0;
}

void Guest::Close()
{
	Pass(2);
	PassUntil([] { return Ledger::GetInstance().IsEmpty(); }, 20);
	Pass(1);
	World::End();
}

void Guest::Pass(double seconds, float frame)
{
	for (double passed = 0; passed < seconds - frame / 2; passed += frame)
		World::Frame(frame);
	mSpent += seconds;
}

// Loading does not count as playing time.
bool Guest::PassUntil(const std::function<bool()> &holds, double longest)
{
	constexpr float Frame = 0.1f;
	for (double passed = 0; passed < longest && !holds(); passed += Frame)
		World::Frame(Frame);
	return holds();
}

void Guest::Think()
{
	Pass(mHabit.looking + ReadingSeconds * std::exchange(mUnread, 0), 2.5f);
}

void Guest::GoTo(eMapMode map, int activity)
{
	LoginManager::GetInstance().LoadDiyMapScene(map, activity);
	Pass(0.5);
	if (!PassUntil([&] { return BoardStands() && TileMapEditorManager::instance->GetMap()->mode == map; }, 60))
		throw std::runtime_error("no way to map " + std::to_string(map));
	Pass(1);
}

void Guest::CloseWindows()
{
	if (const Ref<SignInScript> calendar = FindAny<SignInScript>())
		calendar->OnSignIn();
	if (const Ref<FenroLoginRewardScript> presents = FindAny<FenroLoginRewardScript>())
		Press(*presents, "OnLoginRewardClick");
	const UIRootCacheManager &windows = UIRootCacheManager::GetInstance();
	mUnread += windows.IsWindowOpen(); // notes beside the board are read in passing
	if (windows.Peek())
		UIRootCacheManager::DoClear();
	GuidePanelSgl::Hidden();
}

void Guest::TakePresents()
{
	for (const auto &row : tables.elements.mSzDataList)
		if (FoundElements::GetInstance().HasAward(row->mBlockID)) {
			LoginManager::RemoveNewElement(row->mBlockID);
			ShopFactory::AddResource(
				ItemFactory::GetInstance().CSVStringToAwardUnitList(row->mUnlockElementReward), {});
			Pass(0.6);
		}
	if (PlayInfoData::iCurrentLevel() < LevelOfDailyTasks)
		return;
	mIsAtWindow = true;
	DoTasksOfTheDay();
	if (CountOf(eP_Energy) <= LittleEnergy)
		if (const Ref<FenroRotaryScript> wheel = UIRootCacheManager::GetFunc<FenroRotaryScript>()) {
			Press(*wheel, "OnLuckyDrawClick"); // the server gives one turn a day
			Pass(2);
		}
	mIsAtWindow = false;
	Pass(0.3);
}

void Guest::DoTasksOfTheDay()
{
	FenroDailyTaskScript::Open();
	Pass(2);
	const Ref<FenroDailyTaskScript> window = FindAny<FenroDailyTaskScript>();
	if (!window)
		return;
	const Ref<QVGridScript> list = window->GetObject().GetBelow<QVGridScript>();
	const auto offers = [](const Ref<QVBaseCellScript> &cell, const char *button) {
		return cell && cell->GetObject().Find(button)->IsActive();
	};
	for (const Ref<QVBaseCellScript> &task : std::vector(list->Cells()))
		if (offers(task, "Collect")) {
			Press(*task, "OnReceiveAchievementClick");
			Pass(0.5);
		}
	Pass(1.5);
	mTasksOfTheDay.clear();
	for (const Ref<QVBaseCellScript> &task : list->Cells())
		if (offers(task, "Go"))
			mTasksOfTheDay.insert(DailyTaskFactory::GetInstance()
					.GetDayTaskItem(task->GetObject().Get<UIDayTaskItemScript>()->GetDayTaskID())
					->mTaskFinishType);
	if (FenroDailyTaskScript::GetDailyTaskState().isRed)
		Press(*window, "OnDayRewardClick");
}

void Guest::Shop(const std::set<int> &lookedFor)
{
	constexpr int Simple = 1, Chains = 2, Chests = 3; // stalls of the market
	constexpr int ForBoard = 13, ChestOfMonthCard = 375, RoomForGoods = 15;
	if (!OpenFunctions::isFunctionOpen(GuideFunctionOpen_Market))
		return;
	const ShopFactory &shops = ShopFactory::GetInstance();
	const auto isFound = [&](int shop) {
		const auto &row = shops.GetShopItem(shop);
		return row && !FoundElements::IsElementLocked(row->mItemID);
	};
	for (int stall : {Chests, Chains, Simple}) {
		const auto &row = shops.GetFenroMaketItemByType(stall);
		const std::vector<int> levels = row ? Global::SplitToIntArray(row->mOpenOrder, '#') : std::vector<int>();
		for (int slot = levels.size(); slot >= 1; slot--) {
			if (levels[slot - 1] > PlayInfoData::iCurrentLevel())
				continue;
			const std::string cell = ShopFactory::GetFenroMaketCell(*row, slot);
			const int shop = stall == Chains ? marketGoods::LastFound(cell, isFound)
											 : marketGoods::ByLevel(cell, PlayInfoData::iCurrentLevel(), isFound);
			const auto &goods = shops.GetShopItem(shop);
			if (!goods || goods->mItemType != ForBoard || shop == ChestOfMonthCard || shopGoods::LeftOf(*goods) <= 0 ||
				RoomOnBoard().free < RoomForGoods || !IsWorthIt(*goods, stall == Simple, lookedFor))
				continue;
			shopGoods::Buy({.shopId = shop, .isForBoard = true});
			Pass(1.5);
		}
	}
}

void Guest::BuyEnergy()
{
	constexpr int Pack = 70; // energy in a pack of the store, without the bonus
	if (OpenFunctions::isFunctionOpen(GuideFunctionOpen_FreeEnergy) &&
		FenroStoreScript::GetCurrencyGold2EnergyUnit(true) * Pack * 2 > CountOf(eP_Gold))
		return;
	mIsAtWindow = true;
	FenroStoreScript::Open(FenroStoreType_Energy);
	Pass(1);
	if (const Ref<FenroStoreScript> store = FindAny<FenroStoreScript>())
		for (const Ref<FenroStoreItemScript> &row : store->GetObject().GetAllBelow<FenroStoreItemScript>()) {
			if (row->Data().type != FenroStoreTypeItem_Normal || row->Data().isGet)
				continue;
			Press(*row, "OnBtnClick");
			break; // the store updates its rows
		}
	Pass(1);
	mIsAtWindow = false;
	Pass(0.3);
}

void Guest::GetDiamonds(int count)
{
	ShopFactory::AddResource(
		{{.iType = GSProto::enAwardType_Prop, .iId = GSProto::enPropId_Diamond, .iVal = count}}, {});
	Pass(2);
}

void Guest::SpendDiamonds()
{
	constexpr int GreatWand = 585, ShiningStar = 583, WishingStar = 581; // rows of the shop
	if (!LacksWands())
		return;
	for (int shop : {GreatWand, ShiningStar, WishingStar})
		if (shopGoods::PriceOf(shop).at(0).iVal <= CountOf(eP_Diamond)) {
			shopGoods::Buy({.shopId = shop, .isForBoard = true});
			return Pass(1.5);
		}
}

// Returns whether the guest buys a piece that he collects: only while three of them make something that he has never
// seen, and with money that he does not need for land.
bool Guest::Collect(int element, const Award &price)
{
	constexpr int GoldForWands = 1500;
	const bool isForWands = price.id == eP_MagicStick;
	if (!FoundElements::IsElementLocked(ElementFactory::GetInstance().KindItem(element).mNextId)) {
		if (isForWands)
			mSavesWands = false;
		return false;
	}
	const int money =
		isForWands ? CountOf(eP_MagicStick) - WandsToKeep() : CountOf(eP_Gold) - (LacksWands() ? GoldForWands : 0);
	const bool isPaid =
		Pay(std::to_string(element) + " for " + std::to_string(price.value) + (isForWands ? " wands" : " gold"),
			price.value <= money);
	if (isForWands)
		mSavesWands = !isPaid;
	return isPaid;
}

bool Guest::IsWorthIt(const QVGame::ShopItem &goods, bool isSimple, const std::set<int> &lookedFor)
{
	constexpr int Lemonade = 1224, ShiningStar = 672, MagicWand = 673, EnoughEnergy = 30, GoodLevel = 3;
	constexpr int FirstCollected = 1500, LastCollected = 1519; // elements that only the market brings
	if (CostsNothing(goods.mClientCost))
		return true;
	const Award price = ReadAwardList(goods.mClientCost).at(0);
	if (goods.mItemID >= FirstCollected && goods.mItemID <= LastCollected)
		return Collect(goods.mItemID, price);
	if (price.id == eP_MagicStick)
		return !mSavesWands && CountOf(eP_MagicStick) - price.value >= WandsToKeep() &&
			   (goods.mItemID != Lemonade || CountOf(eP_Energy) <= EnoughEnergy);
	if (price.id != eP_Gold)
		return false;
	// He spends all his gold on something that shortens a long chain to what he wants, and half of it on anything else.
	const bool isGood = ElementFactory::GetInstance().KindItem(goods.mItemID).mBlockLv >= GoodLevel;
	const bool isLookedFor = lookedFor.contains(goods.mItemID);
	const bool isWand = goods.mItemID == ShiningStar || goods.mItemID == MagicWand;
	if (isWand ? LacksWands() : isGood && isLookedFor)
		return Pay(std::to_string(goods.mItemID) + " for " + std::to_string(price.value) + " gold",
			price.value <= CountOf(eP_Gold));
	return price.value * 2 <= CountOf(eP_Gold) && !isWand && (isLookedFor || (isGood && !isSimple));
}
