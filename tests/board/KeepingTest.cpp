#include "board/BoardSession.h"
#include "config/AwardList.h"
#include "config/PlayerFactory.h"
#include "core/LocalConstKey.h"
#include "core/ServerClock.h"
#include "elements/ElementBubble.h"
#include "elements/FreeLayer.h"
#include "elements/TimerDisappear.h"
#include "engine/Files.h"
#include "engine/Notebook.h"
#include "engine/Text.h"
#include "garden/ElementFactory.h"
#include "garden/OpenMap.h"
#include "garden/PlayerMap.h"
#include "garden/TaskReports.h"
#include "login/LoginManager.h"
#include "model/ActivityManager.h"
#include "model/BagSystem.h"
#include "model/Ledger.h"
#include "model/OwnPlayer.h"
#include "model/Payment.h"
#include "model/ShopFactory.h"
#include "platform/IAPTools.h"
#include "records/gs_board.h"
#include "records/gs_economy.h"
#include "records/gs_mail.h"
#include "records/gs_progress.h"
#include "records/kept_unsaved.h"
#include "screens/economy/ShopGoods.h"
#include "server/Account.h"
#include "social/MailMainScript.h"
#include "support/HomeGame.h"

#include <cstdlib>
#include <fcntl.h>
#include <filesystem>
#include <random>
#include <sys/stat.h>
#include <unistd.h>

using namespace GSProto;

// A player pays (also with real money, and to end waits), picks berries, takes presents and rewards, and opens bubbles,
// while something breaks again and again. Whatever breaks, nothing may be lost or come twice: what was paid for stands
// on the board, berries are on the board or in the bag, presents in the mailbox or in the purse. FENRO_BREAKS sets how
// many times something breaks, FENRO_SEED the seed of the random numbers.
class Keeping : public HomeGame {
protected:
	static constexpr float LongestWay = 60; // seconds from one map to another, whatever breaks
	static constexpr int Bought = 604, Berry = 741, LargeBerry = 742, Berries = 5001, GoldPrice = 20, DiamondPrice = 2,
						 Present = 5, OfShop = 603, ShopRow = 505, ShopPrice = 110, OfPack = 605, InPack = 2,
						 AlsoInPack = 644, AtWork = 581, Ready = 582;

	// A store that remembers what was paid until the game confirms it, and delivers it again at every start.
	struct PhoneStore : Purchases {
		void Start(const std::vector<std::string> &, Listener listener) override
		{
			mListener = std::move(listener);
			Later([this] {
				mListener.started(*this);
				if (!order.empty())
					HandOver();
			});
		}
		const Product *Find(const std::string &) const override { return &pack; }
		void Buy(const std::string &) override
		{
			order = "order " + ToText(++sold);
			HandOver();
		}
		void Confirm(const std::string &) override { order.clear(); }
		void HandOver()
		{
			Delivery delivery{.product = pack, .receipt = "paid", .transaction = order};
			mListener.delivered(delivery);
		}

		const Product pack{.id = "com.kestrolan.fenro.pack21", .isAvailable = true};
		std::string order;
		int sold = 0;
		Listener mListener;
	};

	~Keeping() override { SetService<Purchases>(nullptr); }
	Keeping()
	{
		auto newStore = std::make_unique<PhoneStore>();
		store = newStore.get();
		SetService<Purchases>(std::move(newStore));
		// Changes are written to the disk, as in the game. But the game's time passes faster here than the disk's, so
		// the game waits for the disk after 30 frames.
		Notebook::Open(testing::TempDir());
		server.atFrameEnd = [this, endFrame = server.atFrameEnd] {
			endFrame();
			framesOfDisk = Notebook::IsWritten() || isDiskStuck ? 0 : framesOfDisk + 1;
			if (framesOfDisk > 30)
				Notebook::Finish();
		};
		const char *seed = std::getenv("FENRO_SEED");
		chance.seed(seed ? std::atoi(seed) : 1);
		player.Pass(1);
		while (ActivityManager::GetCurrentMapActivityID() < 0) { // some day of this week has a festival
			server.PassTime(86400);
			Kill();
			Start();
		}
		Arrange([this](Request &request) {
			auto assets = CurrentAssets(request);
			assets.iDiamond = 100'000;
			request.Save(assets);
			FillMailbox(request);
		});
		BoardCounters::GetInstance().Add(eP_Gold, 1'000'000);
		player.Pass(0.1f);
		Kill(); // so that this device has kept a page, and the game asks the server for the diamonds again
		Start();
		Settle();
	}
	static int Breaks(int usual)
	{
		const char *wanted = std::getenv("FENRO_BREAKS");
		return wanted ? std::atoi(wanted) : usual;
	}
	void Arrange(const std::function<void(Request &)> &change)
	{
		server->Arrange(Preferences::GetText(LocalConstKey::UserUUID), change);
	}
	void FillMailbox(Request &request)
	{
		auto box = request.Load<CMD_MAIL_LIST_SC>();
		for (int i = 0; i < 50; i++) {
			MailUnit mail{.strMailUUID = "present " + ToText(++mails),
				.iSendSec = std::int32_t(request.now / 1000),
				.iRemaindSec = 10'000'000};
			mail.szAttachment.emplace_back(AwardUnit{.iType = enAwardType_Prop, .iId = enPropId_Gold, .iVal = Present});
			box.mailList.emplace_back(mail);
		}
		request.Save(box);
	}

	int Count(int element)
	{
		int count = std::ranges::count_if(
			board().Pieces(), [&](PieceId piece) { return board().Find(piece)->element == element; });
		for (const auto &bubble : TileMapEditorManager::instance->GetMap()->bubbles)
			count += std::ranges::count(bubble->iBlockIDs, element);
		for (const auto &worker : TileMapEditorManager::instance->GetMap()->tuvos)
			count += worker->iCollectedItemID == element;
		return count;
	}

	// Returns, as a text, the sums that must stay the same whatever happens.
	std::string Wealth()
	{
		int gold = BoardCounters::GetInstance().Get(eP_Gold), diamonds = BoardCounters::GetInstance().Get(eP_Diamond);
		gold += Count(Bought) * GoldPrice + Count(OfShop) * ShopPrice;
		diamonds += (Count(Bought) + Count(Ready)) * DiamondPrice;
		auto earned = [&](const std::string &awards) {
			for (const Award &award : ReadAwardList(awards)) {
				const ePropId counter = Payment::CurrencyOf(award.type, award.id);
				(counter == eP_Gold ? gold : counter == eP_Diamond ? diamonds : ignored) -= award.value;
			}
		};
		Arrange([&](Request &request) {
			for (const auto &mail : request.Load<CMD_MAIL_LIST_SC>().mailList)
				for (const auto &present : mail->szAttachment)
					gold += Payment::CurrencyOf(present->iType, present->iId) == eP_Gold ? present->iVal : 0;
			for (const auto &task : request.Load<CMD_PLAYERINFO_ACHIEVEMENT_SC>().szAchievementList)
				if (task->bGetReward)
					earned(PlayerFactory::GetInstance().GetAchievementItem(task->iAchievementID)->mReward);
		});
		const int level = PlayerFactory::GetInstance().GetLevelByTotal(BoardCounters::GetInstance().Get(eP_Exp));
		for (int reached = 2; reached <= level; reached++)
			earned(PlayerFactory::GetInstance().GetExpItem(reached)->mUpgradeReward);
		return Format("gold {0}, diamonds {1}, berries {2}, packs {3} {4}", gold, diamonds,
			Count(Berry) + OwnSystem<BagSystem>()->GetSameItemCount(Berries), Count(OfPack) - store->sold * InPack,
			store->order);
	}

	bool Settle()
	{
		return player.PassUntil(
			[] {
				const BoardCounters &counters = BoardCounters::GetInstance();
				return IsAnywhere() && !BoardSession::GetInstance().HasUnsaved() && counters.IsKnown(eP_Gold) &&
					   counters.IsKnown(eP_Diamond);
			},
			200);
	}

	void DoSomething()
	{
		static const Deed orderOfNobody("order of nobody", [](const std::string &) { return false; });
		switch (chance() % 10) {
		case 9:
			EndWait();
			break;
		case 6:
			if (OwnSystem<BagSystem>()->GetSameItemCount(Berries) > 0)
				Ledger::Begin(
					{.price = {{.iType = enAwardType_Item, .iId = Berries, .iVal = 1}}, .deed = &orderOfNobody});
			break;
		case 7:
			shopGoods::Buy({.shopId = ShopRow, .isForBoard = chance() % 2 == 0});
			break;
		case 8:
			if (IAPTools::GetInstance().mInited)
				IAPTools::GetInstance().BuyProductByID(store->pack.id, "", "", {});
			break;
		case 0:
			Ledger::Begin({.price = {{.iType = enAwardType_Prop, .iId = enPropId_Gold, .iVal = GoldPrice},
							   {.iType = enAwardType_Prop, .iId = enPropId_Diamond, .iVal = DiamondPrice}},
				.gift = {{.iType = enAwardType_Element, .iId = Bought, .iVal = 1}}});
			break;
		case 1:
			PickBerry();
			break;
		case 2: {
			RecordRef<MailUnit> mail; // one that the player would see
			Arrange([&](Request &request) {
				const auto box = request.Load<CMD_MAIL_LIST_SC>().mailList;
				mail = box.at(chance() % box.size());
			});
			MailMainScript::TakePresent(*mail, {});
			break;
		}
		case 3: {
			const auto &rows = PlayerFactory::GetInstance().GetAchievementItemList();
			TaskReports::playerArchiveAdd(ToText(rows[chance() % 8]->mProgressConditions));
			break;
		}
		case 4:
			if (const auto &bubbles = FreeLayer::GetInstance().Bubbles(); !bubbles.empty() && bubbles.begin()->second)
				bubbles.begin()->second->GetObject().Get<ElementBubble>()->ReleaseBubble();
			break;
		case 5:
			if (board().Count() > 1)
				MoveSomething();
			break;
		}
	}
	// Picks a berry, as a tap does.
	void PickBerry()
	{
		const std::vector<Cell> berries = Near({32, 22}, Berry);
		if (berries.empty())
			return;
		const Ref<Object> block = TileMapEditorManager::instance->Elements()->GetBlock(berries[0]);
		TileMapEditorManager::instance->UseBlock_Send2Server(*block);
		TileMapEditorManager::instance->Elements()->RemoveBlockAt(berries[0]);
	}
	// Pays to end a wait of some hours at once.
	void EndWait()
	{
		const std::vector<Cell> waiting = Near({32, 22}, AtWork);
		if (waiting.empty())
			return;
		const Ref<Object> block = TileMapEditorManager::instance->Elements()->GetBlock(waiting[0]);
		Ledger::Begin({.price = {Diamonds(DiamondPrice)},
			.once = "end " + block->Name(),
			.onPaid = [wait = block->Get<TimerDisappear>()] {
				if (wait)
					wait->FinishImmediately();
				return bool(wait);
			}});
	}
	void MoveSomething()
	{
		const std::vector<Cell> goods = Near({32, 22}, Bought);
		const std::optional<Cell> place = board().NearestFreeSpot({32, 22}, 1, 1);
		if (goods.empty() || !place)
			return;
		board().MoveTo(board().At(goods[0]), *place);
	}
	static bool IsAnywhere() { return TileMapEditorManager::instance && BoardStands(); }
	// Whether the home board stands, and the player is not on his way to another map.
	static bool IsHome()
	{
		return IsAnywhere() && TileMapEditorManager::instance->GetMap()->mode == eMM_MainGame && OpenMap::IsMainGame();
	}
	void Play(int frames)
	{
		for (; frames > 0; frames--) {
			if (IsHome() && chance() % 6 == 0)
				DoSomething();
			player.Pass(1 / 30.f);
			if (IsHome())
				bought.push_back(Count(Bought));
		}
	}
	// Goes to the island, the festival or home at random, sometimes before the last map has come up.
	void Travel()
	{
		const int festival = ActivityManager::GetCurrentMapActivityID();
		const eMapMode maps[] = {eMM_Instancing1, festival > 0 ? eMM_ActivityMap : eMM_MainGame, eMM_MainGame};
		for (int i = chance() % 3; i > 0; i--) {
			const eMapMode mode = maps[chance() % std::size(maps)];
			TileMapEditorManager::LoadSceneSync(mode, mode == eMM_ActivityMap ? festival : -1);
			Play(chance() % 30);
		}
	}
	// Goes to a map, and waits until its board stands. Until then, the last scene stays.
	bool Visit(eMapMode mode, int activity = -1)
	{
		TileMapEditorManager::LoadSceneSync(mode, activity);
		return player.PassUntil(
			[=] { return IsAnywhere() && TileMapEditorManager::instance->GetMap()->mode == mode; }, 10);
	}
	bool ComeHome()
	{
		const bool stands = player.PassUntil([] { return IsAnywhere(); }, LongestWay);
		if (stands && !IsHome())
			TileMapEditorManager::LoadSceneSync(eMM_MainGame);
		return stands && player.PassUntil([] { return IsHome(); }, LongestWay);
	}
	// Removes all bushes, from which the workers would gather more berries.
	void ClearBushes()
	{
		for (PieceId piece : board().Pieces())
			if (board().IsOpen(piece) && ElementFactory::GetInstance().IsCollectable(board().Find(piece)->element))
				TileMapEditorManager::instance->Elements()->RemoveBlockAt(board().Find(piece)->area.anchor);
	}
	void Restock()
	{
		ClearBushes();
		for (int i = Count(Berry); i < 12; i++)
			TileMapEditorManager::instance->Elements()->CreateBlockNear({32, 22}, Berry);
		for (int element : {Bought, OfShop, OfPack, AlsoInPack, Ready})
			for (Cell cell : Near({32, 22}, element)) // as if the player had used them
				TileMapEditorManager::instance->Elements()->RemoveBlockAt(cell);
		for (int i = Count(AtWork); i < 3; i++)
			TileMapEditorManager::instance->Elements()->CreateBlockNear({32, 22}, AtWork);
		Arrange([this](Request &request) {
			auto assets = CurrentAssets(request); // as if a day had passed
			assets.szShopedItemList.clear();
			request.Save(assets);
			if (request.Load<CMD_MAIL_LIST_SC>().mailList.size() < 20)
				FillMailbox(request);
		});
		ASSERT_TRUE(Settle());
	}

	// Returns the path of the file in which this device keeps the account's unsaved changes.
	static std::string PageFile()
	{
		for (const auto &file : std::filesystem::directory_iterator(testing::TempDir()))
			if (file.path().filename().string().starts_with("unsaved") &&
				file.path().string().ends_with(Preferences::GetText(LocalConstKey::UserUUID)))
				return file.path();
		return "";
	}
	// Plays while the server hears nothing, and then kills the game. Returns what this device has kept.
	std::string KillUnheard()
	{
		server->HearOnly(0);
		TileMapEditorManager::instance->Elements()->CreateBlockNear({32, 22}, Bought);
		ShopFactory::AddResource({{.iType = enAwardType_Prop, .iId = enPropId_Diamond, .iVal = 1}}, {});
		player.Pass(1.5f);
		Kill();
		Notebook::Finish();
		server->Stop();
		server->Start();
		return ReadFile(PageFile()).value_or("");
	}
	// Damages a page: changes one bit, or cuts off the end.
	void Damage(std::string &page, std::size_t place)
	{
		if (chance() % 8 == 0)
			page.resize(place);
		else
			page[place] ^= 1 << chance() % 8;
	}

	PhoneStore *store = nullptr;
	bool isDiskStuck = false;
	int framesOfDisk = 0; // frames since the disk began to write
	std::mt19937 chance;
	int mails = 0;
	std::vector<int> bought; // how many elements `Bought` the board had, frame by frame
	int ignored = 0;
};

TEST_F(Keeping, WithADamagedPageTheServersGardenCounts)
{
	auto onBoard = [this] { return std::ssize(Near({32, 22}, Bought)); };
	const int rounds = Breaks(16);
	for (int round = 0; round < rounds; round++) {
		SCOPED_TRACE(round);
		const auto before = onBoard();
		const std::string page = KillUnheard();
		ASSERT_FALSE(page.empty());
		// Older games have written no checksum; then not all damage can be known.
		const bool isOld = round % 4 == 0, isWhole = round == 0;
		std::string changed = isOld ? page.substr(5) : page;
		if (!isWhole)
			Damage(changed, changed.size() * round / rounds);
		ASSERT_TRUE(WriteFile(PageFile(), changed));
		Start();
		ASSERT_TRUE(Settle());
		if (isWhole || !isOld) {
			ASSERT_EQ(onBoard(), before + isWhole);
		}
	}
	const auto before = onBoard();
	auto readable = Decode<Kept::Unsaved>(KillUnheard());
	readable.checksum = 0;
	readable.saves.at(0)->kind = SaveMapFlags::All; // a kind that no part of a map has
	ASSERT_TRUE(WriteFile(PageFile(), Encode(readable)));
	Start();
	ASSERT_TRUE(Settle());
	EXPECT_EQ(onBoard(), before);
}

TEST_F(Keeping, DeedsForTheTasksOfTheDayCountAlsoAfterAKill)
{
	const auto counted = [this] {
		int sum = 0;
		Arrange([&](Request &request) {
			for (const auto &task : request.Load<CMD_DAY_TASK_REQ_SC>().stTaskDataList)
				sum += task->iCurGoal;
		});
		return sum;
	};
	ASSERT_TRUE(Settle());
	const int before = counted();
	server->HearOnly(0);
	for (int deed : {122, 136, 152, 151, 159, 603, 623, 643, 681, 671})
		TaskReports::playerDayTaskAdd(deed, 1);
	KillUnheard();
	EXPECT_EQ(counted(), before);
	Start();
	ASSERT_TRUE(Settle());
	EXPECT_GT(counted(), before);
}

TEST_F(Keeping, APageThatCannotBeReplacedCountsOnce)
{
	KillUnheard();
	std::filesystem::create_directory(PageFile() + ".new"); // nothing can be written there
	Start();
	ASSERT_TRUE(Settle());
	const std::string before = Wealth();
	Kill();
	Start();
	ASSERT_TRUE(Settle());
	EXPECT_EQ(Wealth(), before);
	std::filesystem::remove(PageFile() + ".new");
}

// The server has one festival ground at a time.
TEST_F(Keeping, AFestivalsBoardIsNotLaidOverTheNextOne)
{
	const int festival = ActivityManager::GetCurrentMapActivityID();
	ASSERT_TRUE(Visit(eMM_ActivityMap, festival));
	const int before = Count(Bought);
	KillUnheard();
	server.PassTime(7 * 86400);
	Start();
	ASSERT_TRUE(Settle());
	ASSERT_NE(ActivityManager::GetCurrentMapActivityID(), festival);
	ASSERT_TRUE(Visit(eMM_ActivityMap, ActivityManager::GetCurrentMapActivityID()));
	EXPECT_EQ(Count(Bought), before);
}

// What was bought for a festival is kept with the home board, whichever board is open.
TEST_F(Keeping, WhatWasBoughtForAFestivalIsThereAtHome)
{
	const int festival = ActivityManager::GetCurrentMapActivityID();
	for (eMapMode mode : {eMM_Instancing1, eMM_ActivityMap}) {
		SCOPED_TRACE(mode);
		ASSERT_TRUE(Visit(mode, festival));
		ActivityManager::GetInstance().RemvoeActivityRecord(festival);
		ASSERT_TRUE(Settle());
		server->HoldAnswers(CMD_SAVE_PLAYER_DIY_MAP);
		TileMapEditorManager::instance->GetMap()->Change(SaveMapFlags::TileLayer1);
		player.Pass(0.5f);
		ActivityManager::GetInstance().SetActivityVipValid(festival);
		if (mode == eMM_ActivityMap) { // the festival ends while the player is there
			const int left = ActivityManager::GetInstance().GetActivityLeftTime(festival) + 1;
			server.PassTime(left);
			ServerClock::m_ServerTimeMS = ServerClock::GetServerTimeMs() + left * 1000LL;
		}
		ASSERT_TRUE(Visit(eMM_MainGame));
		EXPECT_TRUE(ActivityManager::GetInstance().IsActivityVipValid(festival));
		server->ReleaseAnswers();
		ASSERT_TRUE(Settle());
		Kill();
		Start();
		EXPECT_TRUE(ActivityManager::GetInstance().IsActivityVipValid(festival));
	}
}

// Berries from the bag pay for an order. The building may be gone when the order could begin.
TEST_F(Keeping, WhatWasTakenFromTheBagComesBackToTheBoard)
{
	Restock();
	ASSERT_TRUE(player.PassUntil([this] {
		PickBerry();
		player.Pass(0.5f);
		return OwnSystem<BagSystem>()->GetSameItemCount(Berries) >= 6;
	}));
	ASSERT_TRUE(Settle());
	static const Deed nothing("nothing", [](const std::string &) { return false; });
	const int bag = OwnSystem<BagSystem>()->GetSameItemCount(Berries), before = Count(Berry), large = Count(LargeBerry);
	Ledger::Begin({.price = {{.iType = enAwardType_Item, .iId = Berries, .iVal = 6}}, .deed = &nothing});
	ASSERT_TRUE(Settle());
	EXPECT_EQ(OwnSystem<BagSystem>()->GetSameItemCount(Berries), bag - 6);
	EXPECT_EQ(Count(LargeBerry), large + 1) << "one brings four";
	EXPECT_EQ(Count(Berry), before + 2);
}

TEST_F(Keeping, ALevelReachedOnTheIslandIsPaidThere)
{
	const std::string before = Wealth(); // leaves out the rewards of the levels
	const int gold = BoardCounters::GetInstance().Get(eP_Gold);
	ASSERT_TRUE(Visit(eMM_Instancing1));
	BoardCounters::GetInstance().Add(eP_Exp, 100);
	ASSERT_TRUE(Settle());
	Kill();
	Start();
	ASSERT_TRUE(Settle());
	EXPECT_EQ(Wealth(), before);
	EXPECT_GT(BoardCounters::GetInstance().Get(eP_Gold), gold);
}

// Until the server has taken an order, the store delivers it again at each start, whatever becomes of this device.
TEST_F(Keeping, AnOrderIsOpenUntilTheServerHasTakenIt)
{
	const std::string before = Wealth();
	server->HoldAnswers(CMD_BUY_PRODUCT);
	IAPTools::GetInstance().BuyProductByID(store->pack.id, "", "", {});
	player.Pass(0.2f);
	LoginManager::GetInstance().ReturnToLogo();
	EXPECT_EQ(store->order, "order 1");
	server->ReleaseAnswers();
	ASSERT_TRUE(ComeHome());
	ASSERT_TRUE(Settle());
	EXPECT_EQ(Wealth(), before) << "it came once, and the order is closed";
	store->order = "order 1";
	store->HandOver();
	ASSERT_TRUE(Settle());
	EXPECT_EQ(Wealth(), before) << "the store had not heard that it is closed";

	// On a slow connection the server is asked twice, and answers twice. The second answer must not close the next
	// order, which is for the same pack.
	server->DelayAnswers(4000);
	IAPTools::GetInstance().BuyProductByID(store->pack.id, "", "", {});
	ASSERT_TRUE(player.PassUntil([this] { return store->order.empty(); }));
	server->HearOnly(0);
	IAPTools::GetInstance().BuyProductByID(store->pack.id, "", "", {});
	player.Pass(4);
	EXPECT_EQ(store->order, "order 3");
	Kill();
	server->Stop();
	server->Start();
	server->DelayAnswers(0);
	Start();
	ASSERT_TRUE(ComeHome());
	ASSERT_TRUE(Settle());
	EXPECT_EQ(Wealth(), before);
}

// The elements of a pack that was bought on the island wait there for the player.
TEST_F(Keeping, WhoeverLeavesTheIslandBeforeItsPackComesCanBuyAtHome)
{
	const IAPTools &till = IAPTools::GetInstance();
	ASSERT_TRUE(Visit(eMM_Instancing1));
	const int before = Count(OfPack);
	server->HoldAnswers(CMD_BUY_PRODUCT);
	IAPTools::GetInstance().BuyProductByID(store->pack.id, "", "", {});
	player.Pass(0.2f);
	ASSERT_TRUE(Visit(eMM_MainGame));
	EXPECT_TRUE(till.PurchaseInProgress());
	server->ReleaseAnswers();
	EXPECT_TRUE(player.PassUntil([&] { return !till.PurchaseInProgress(); }, 10));
	ASSERT_TRUE(Visit(eMM_Instancing1));
	player.Pass(0.5f);
	EXPECT_EQ(Count(OfPack), before + InPack);
}

TEST_F(Keeping, ADiskThatStandsStillKeepsNobodyFromAnotherMap)
{
	const std::string file = PageFile() + ".new";
	Notebook::Finish();
	isDiskStuck = true;
	ASSERT_EQ(mkfifo(file.c_str(), 0600), 0); // whoever writes there waits for a reader
	const int before = Count(Bought);
	TileMapEditorManager::instance->Elements()->CreateBlockNear({32, 22}, Bought);
	player.Pass(0.1f);
	EXPECT_TRUE(Visit(eMM_Instancing1));
	const int reader = open(file.c_str(), O_RDONLY | O_NONBLOCK);
	Notebook::Finish();
	close(reader);
	std::filesystem::remove(file);
	isDiskStuck = false;
	ASSERT_TRUE(ComeHome());
	EXPECT_EQ(Count(Bought), before + 1);
}

TEST_F(Keeping, ADiskThatTakesSecondsForEachPageKeepsNothingBack)
{
	ASSERT_TRUE(Settle());
	isDiskStuck = true; // each page is written only after its frame
	TileMapEditorManager::instance->Elements()->CreateBlockNear({32, 22}, Bought);
	for (int page = 0; page < 10; page++) {
		World::Frame(2);
		Notebook::Finish();
	}
	EXPECT_FALSE(BoardSession::GetInstance().HasUnsaved());
}

TEST_F(Keeping, WhatWentOutHasComeInWhateverBreaks)
{
	const int troubles[] = {0, 0, CMD_EXCHANGE_SOMETHING, CMD_USEBLOCKID, CMD_MAIL_GET_ATTACHMENT,
		CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE, CMD_SAVE_PLAYER_DIY_MAP, CMD_CHANGE_COREPROP};
	for (int round = 0; round < Breaks(24); round++) {
		Restock();
		const std::string before = Wealth();
		bought = {Count(Bought)};
		const int trouble = troubles[chance() % std::size(troubles)];
		if (chance() % 4 == 0)
			server->DelayAnswers(chance() % 4000);
		if (trouble != 0 && chance() % 2)
			server->HoldAnswers(trouble);
		else if (trouble != 0)
			server->RefuseNext(trouble);
		Play(chance() % 60);
		if (chance() % 3 == 0)
			Travel();
		const char *what = "the connection breaks";
		const int trial = round % 8;
		switch (trial) {
		default:
			server->CutConnections();
			Play(chance() % 60);
			break;
		case 1:
		case 3:
		case 5:
			what = "the game ends";
			Kill();
			break;
		case 7: {
			what = "the game ends, and its page is damaged";
			Kill();
			Notebook::Finish();
			std::string page = ReadFile(PageFile()).value_or("");
			if (!page.empty())
				Damage(page, chance() % page.size());
			ASSERT_TRUE(WriteFile(PageFile(), page));
			break;
		}
		case 6:
			what = "the game and the server end";
			server->HearOnly(chance() % 5);
			Play(1 + chance() % 20);
			Kill();
			server->Stop();
			server->Start();
			break;
		}
		server->ReleaseAnswers();
		if (chance() % 2) // else the connection stays slow for the whole way home
			server->DelayAnswers(0);
		if (trial % 2 || trial == 6)
			Start();
		ASSERT_TRUE(ComeHome()) << "round " << round << ": " << what;
		server->DelayAnswers(0);
		ASSERT_TRUE(Settle()) << "round " << round << ": " << what;
		if (trial == 7) // what the server had not heard of is gone
			continue;
		constexpr int LastSecond = 32; // frames
		ASSERT_GE(Count(Bought), bought[std::max<int>(0, bought.size() - LastSecond)])
			<< "round " << round << ": more than the last second is gone";
		ASSERT_EQ(Wealth(), before) << "round " << round << ": " << what << ", trouble with " << trouble;
	}
}
