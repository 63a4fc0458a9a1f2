#include "screens/home/FenroActivityScript.h"

#include "config/AwardList.h"
#include "config/CommonTexts.h"
#include "config/LocManager.h"
#include "config/StepList.h"
#include "config/TextOf.h"
#include "config/TimeTexts.h"
#include "config/WelfareFactory.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "core/NumberLists.h"
#include "engine/Routine.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "garden/OpenMap.h"
#include "model/ActivityManager.h"
#include "model/Ledger.h"
#include "model/PlayerNotes.h"
#include "model/ShopFactory.h"
#include "model/ShopSystem.h"
#include "platform/IAPTools.h"
#include "records/gs_economy.h"
#include "screens/economy/GiftGoods.h"
#include "screens/home/ActivityHelpScripts.h"
#include "screens/home/FenroActivityItemScript.h"
#include "screens/home/FenroActivityRewardScripts.h"
#include "screens/home/FenroMapSelectScript.h"
#include "screens/home/TuvoCurrencyPropertyScript.h"
#include "screens/home/UIBubblesScript.h"
#include "screens/home/UILogin.h"
#include "screens/home/UINewMap.h"
#include "ui/UIMessageBoxSgl.h"
#include "ui/UITextureInfo.h"
#include "windows/SampleTipsSgl.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(FenroActivityScript, Open, OpenTask, mCell, mGrid, mScrollView, mTotalProgress, mProgress, mLabelTitle,
	mLabelDes, mLabelLeftTime, mLabelRemainTime, mLabelExp, mLabelVipCost, mBuyVipBtnObj, mGouObj, mMapGoBtnObj,
	mRewardBtnObj, mMapElementObj, mTextureInfoMapElements, OnRewardClick, OnHelpClick, OnBuyVIPClick, OnMapPlayClick)

namespace {
constexpr int StepWidth = 192;
constexpr Vec3 InFrontOfTrack{-58, 258, 0}; // the reward bubble
constexpr int HelpPictures[] = {11094, 11096, 11098};

// Numbers of texts.
constexpr int TimeLeft = 1191, FestivalTimeLeft = 1478;
constexpr int GiveUpQuestion = 460;
constexpr int IsOver = 93323;

// The name of the note about the experience up to which the player has seen the bar run.
std::string SeenKey(int type)
{
	constexpr const char *names[] = {"BUILD", "CHEST", "MAP", "MAP2", "MAP3", "MAP4"};
	return std::string(LocalConstKey::FenroActivityOpenExp) + "KEY_ACTIVITY_" + names[type - 1];
}

TrackPlace PlaceIn(int type)
{
	ActivityManager &activities = ActivityManager::GetInstance();
	return {.taken = activities.GetActivityAwardNum(type),
		.passTaken = activities.GetActivityVipAwardNum(type),
		.hasPass = activities.IsActivityVipValid(type)};
}

// The row of the shop by which a step's reward is sent home from a festival's map, out of "100#501|300#502".
int ShopRowOf(const std::string &rows, int step)
{
	const std::vector<std::string> parts = Split(rows, '|');
	const std::vector<int> numbers =
		step < int(parts.size()) ? Global::SplitToIntArray(parts[step], '#') : std::vector<int>();
	return numbers.size() > 1 ? numbers[1] : 0;
}

FenroActivityItemScript::Reward RewardOf(const std::vector<Step> &steps, const std::string &rows, int step)
{
	FenroActivityItemScript::Reward reward{.shopId = ShopRowOf(rows, step)};
	if (step < int(steps.size()))
		if (const std::vector<Award> awards = ReadAwardList(steps[step].awards); !awards.empty())
			reward.award = awards[0];
	return reward;
}

void Give(const Award &award, Vec3 from)
{
	if (award.type == GSProto::enAwardType_Element)
		UIBubblesScript::AddBubbles(award.id, award.value, from, InFrontOfTrack, 0, true);
	else if (award.id > 0)
		ShopFactory::AddResource({{.iType = award.type, .iId = award.id, .iVal = award.value}}, from);
}

// Notes the steps that were taken, as "activity#rewards#rewards of the pass", once the player has these rewards.
bool NoteSteps(const std::string &steps)
{
	const std::vector<int> numbers = Global::SplitToIntArray(steps, '#');
	if (numbers.size() == 3)
		GlobalEventManager::GetInstance().SetEvent(
			EVENT_ACTIVITY_RECEIVE, EventArgs_ActivityReceive{numbers[0], numbers[1], numbers[2]});
	return true;
}

// All activities share this window, so closing it also takes it out of the queue, where it may have been waiting to
// offer the rewards of an ended activity. Queues it again for those rewards.
void OfferLeftRewards()
{
	for (int type = eAT_Build; type <= eAT_Map4; type++)
		if (ActivityManager &activities = ActivityManager::GetInstance(); !activities.IsActivityActive(type))
			activities.OfferLeftRewards(type);
}

constexpr char StepsDeal[] = "steps of an activity";
const Deed takeSteps("take steps of an activity", &NoteSteps, Deed::Anywhere);

// The game may have ended right after the player took rewards. Waits until the server has said whether he has them.
Routine OfferWhenKnown(ActivityManager &, int type, int taken, int passTaken, int reached)
{
	co_await Until([] { return !Ledger::IsUnderway(StepsDeal); });
	FenroActivityScript::OpenTask(type, taken, passTaken, reached);
}
}

// The rewards that the player can take now.
struct FenroActivityScript::Claim {
	struct Gain {
		FenroActivityItemScript::Reward reward;
		Vec3 from;
	};
	std::vector<Gain> gains;
	int taken = 0, passTaken = 0; // how many will be taken afterwards
};

void FenroActivityScript::Open(int type)
{
	if (!WelfareFactory::GetInstance().GetActivityTimeItem(type))
		return;
	if (const auto window = UIRootCacheManager::GetFunc<FenroActivityScript>()) {
		window->mIsGetLeftReward = false;
		window->Build(type, PlaceIn(type));
		window->AtEnd(&OfferLeftRewards);
	}
}

void FenroActivityScript::OpenTask(int type, int awardNum, int vipAwardNum, int ableAwardNum)
{
	if (!OpenMap::IsMainGame() || !WelfareFactory::GetInstance().GetActivityTimeItem(type))
		return;
	if (Ledger::IsUnderway(StepsDeal)) {
		OfferWhenKnown(ActivityManager::GetInstance(), type, awardNum, vipAwardNum, ableAwardNum);
		return;
	}
	const int steps = WelfareFactory::GetInstance().GetMaxProgress(type);
	const bool hasPass = ActivityManager::GetInstance().IsActivityVipValid(type);
	if (awardNum >= steps && (!hasPass || vipAwardNum >= steps))
		return; // the record is kept for some days, as the store may confirm a pass late
	// What the player has won comes first thing at home. What he could buy waits until he has played.
	const bool hasWon = awardNum < ableAwardNum || (hasPass && vipAwardNum < ableAwardNum);
	const enFuncName turn = hasWon ? enFuncName_FenroActivity : enFuncName_FenroActivityRewardMessageBox;
	if (UIRootCacheManager::GetInstance().isExistTask(turn))
		return;
	UIRootCacheManager::OpenTask(turn, [=] {
		const auto window = UIRootCacheManager::GetFunc<FenroActivityScript>();
		if (!window)
			return;
		window->mIsGetLeftReward = true;
		window->mHasAnswered = false;
		const TrackPlace now = PlaceIn(type); // since then, the player may have taken rewards, or got the pass
		const int taken = std::max(awardNum, now.taken);
		window->Build(type, {.reached = std::max(ableAwardNum, taken), // a step may have been bought
								.taken = taken,
								.passTaken = std::max(vipAwardNum, now.passTaken),
								.hasPass = hasPass || now.hasPass});
		if (!hasWon)
			window->OfferNextStep();
	});
}

bool FenroActivityScript::QueryFenroActivityRedState(int type)
{
	const int exp = BoardCounters::GetInstance().Get(ExpCounterOf(type));
	return StepsBetween(type, 0, exp) > ActivityManager::GetInstance().GetActivityAwardNum(type);
}

void FenroActivityScript::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_BUY_PRODUCT_FINISH, Bind<&FenroActivityScript::HandleBuyProductEvent>(this));
	mHome = mScrollView->Position().x;
}

int FenroActivityScript::Exp() const
{
	if (!mIsGetLeftReward)
		return std::max(0, BoardCounters::GetInstance().Get(ExpCounterOf(mType)));
	// By now the counter may hold the experience of the next activity.
	const std::vector<Step> steps =
		ReadStepList(WelfareFactory::GetInstance().GetActivityTimeItem(mType)->mActivityReward);
	return mPlace.reached > 0 && mPlace.reached <= int(steps.size()) ? steps[mPlace.reached - 1].end : 0;
}

void FenroActivityScript::Build(int type, const TrackPlace &place)
{
	mType = type;
	mPlace = place;
	TuvoCurrencyPropertyScript::ShowItems(GetObject(), {CounterItem::Diamonds, CounterItem::Gold});
	for (const auto &old : std::exchange(mFenroActivityItemList, {}))
		DestroyNow(old->GetObject());
	const auto &row = WelfareFactory::GetInstance().GetActivityTimeItem(type);
	const std::vector<Step> steps = ReadStepList(row->mActivityReward),
							passSteps = ReadStepList(row->mVIPActivityReward);
	for (int i = 0; i < int(steps.size()); i++) {
		const Ref<Object> cell = AddChild(*mGrid, mCell);
		cell->SetActive(true);
		cell->SetLocalPosition({(i + 1) * StepWidth, 0, 0});
		mFenroActivityItemList.push_back(cell->Get<FenroActivityItemScript>());
		mFenroActivityItemList.back()->SetDisplay(
			steps[i].end, RewardOf(steps, row->mMapReward, i), RewardOf(passSteps, row->mMapVIPReward, i));
	}
	mTotalProgress->SetWidth(steps.size() * StepWidth);

	const bool isFestival = WelfareFactory::CheckIsMapActivity(type);
	const LocManager &texts = LocManager::GetInstance();
	mLabelTitle->SetText(texts.GetText(row->mActivityName));
	mLabelDes->SetText(texts.GetText(mIsGetLeftReward ? IsOver : row->mActivityDes));
	mLabelRemainTime->SetText(texts.GetText(isFestival ? FestivalTimeLeft : TimeLeft));
	mLabelVipCost->Show(row->mBuyVIPCost);
	mMapGoBtnObj->SetActive(isFestival && !mIsGetLeftReward && OpenMap::IsMainGame());
	for (std::size_t i = 0; i < std::min(mTextureInfoMapElements.size(), std::size(HelpPictures)); i++)
		mTextureInfoMapElements[i]->SetDisplay(HelpPictures[i], type);
	mMapElementObj->SetActive(isFestival);
	mTextureInfoMapElements.back()->GetObject().SetActive(!OpenMap::IsMainGame());
	SetDisplay();
}

void FenroActivityScript::SetDisplay()
{
	const int exp = Exp();
	const int seen = TryReadInt(PlayerNotes::Get(SeenKey(mType))).value_or(exp);
	fOpenExp = mIsGetLeftReward ? exp : std::min(seen, exp);
	fAddExpInterval = std::max(1.f, (exp - fOpenExp) / 10);
	isMoveFinish = false;
	mScrollView->SetEnabled(false); // the list moves by itself
	mBuyVipBtnObj->SetActive(!mPlace.hasPass && !mIsGetLeftReward);
	mGouObj->SetActive(mPlace.hasPass);
	mLabelRemainTime->GetObject().SetActive(!mIsGetLeftReward);
	mLabelLeftTime->GetObject().Parent()->SetActive(!mIsGetLeftReward); // with its clock
	ShowSteps(int(fOpenExp));
	CancelAllCalls();
	CallEvery<&FenroActivityScript::TimeUpdate>(0, 1);
	CallLater<&FenroActivityScript::MoveRed>(0.5f);
}

void FenroActivityScript::ShowSteps(int exp)
{
	const StepProgress now = WelfareFactory::GetInstance().CurrentActivityTimeProgress(mType, exp);
	const float steps = std::max<float>(1, mFenroActivityItemList.size());
	mProgress->SetValue(
		now.completed >= steps ? 1 : (now.completed + (now.max > 0 ? float(now.value) / now.max : 0)) / steps);
	mPlace.reached = now.completed;
	mLabelExp->SetText(ToText(exp));
	bool hasReward = false;
	for (int i = 0; i < int(mFenroActivityItemList.size()); i++) {
		const TrackStep state = StepAt(mPlace, i);
		mFenroActivityItemList[i]->UpdateState(state, i < mPlace.reached, mPlace.hasPass);
		hasReward |= state.HasReward();
	}
	mRewardBtnObj->SetActive(hasReward && isMoveFinish);
}

// Scrolls to the first step that has a reward.
void FenroActivityScript::MoveRed()
{
	const auto due =
		std::ranges::find_if(mFenroActivityItemList, [](const auto &item) { return item->State().HasReward(); });
	const int step = due == mFenroActivityItemList.end() ? mPlace.reached : int(due - mFenroActivityItemList.begin());
	const float before = std::max(0, step - 1) * StepWidth; // the last one that went by stays in sight
	mScrollView->SpringTo(mScrollView->Within({mHome - before, mScrollView->Position().y}),
		Bind<&FenroActivityScript::MoveRedFinish>(this));
}

void FenroActivityScript::MoveRedFinish()
{
	const int exp = Exp();
	if (fOpenExp < exp) {
		fOpenExp = std::min<float>(exp, fOpenExp + fAddExpInterval);
		ShowSteps(int(fOpenExp));
		CallLater<&FenroActivityScript::MoveRedFinish>(0.02f);
		return;
	}
	if (std::exchange(isMoveFinish, true))
		return;
	mScrollView->SetEnabled(true);
	ShowSteps(exp);
	if (!mIsGetLeftReward)
		PlayerNotes::Set(SeenKey(mType), ToText(exp));
	else
		Take();
}

void FenroActivityScript::TimeUpdate()
{
	const int left = ActivityManager::GetInstance().GetActivityLeftTime(mType);
	mLabelLeftTime->SetText(timeTexts::CoarseWithMinutes(left));
	if (left > 0 || mIsGetLeftReward)
		return;
	// The activity ends while its window is open. Rewards that the player has earned can still be taken.
	mLabelDes->SetText(TextOf(IsOver));
	mMapGoBtnObj->SetActive(false);
	mBuyVipBtnObj->SetActive(false);
}

FenroActivityScript::Claim FenroActivityScript::Collect() const
{
	Claim claim{.taken = mPlace.taken, .passTaken = mPlace.passTaken};
	for (int i = 0; i < int(mFenroActivityItemList.size()); i++) {
		const FenroActivityItemScript &item = *mFenroActivityItemList[i];
		if (item.State().canBeTaken) {
			claim.gains.push_back({item.ForAll(), item.Place()});
			claim.taken = i + 1;
		}
		if (item.State().canPassBeTaken) {
			claim.gains.push_back({item.OfPass(), item.PassPlace()});
			claim.passTaken = i + 1;
		}
	}
	return claim;
}

void FenroActivityScript::OnRewardClick()
{
	if (isMoveFinish)
		Take();
}

// On the home map, rewards go into the bubble at once. On a festival's map the server keeps them until the player is
// home, and the steps count as taken when it has answered.
void FenroActivityScript::Take()
{
	const Claim claim = Collect();
	if (claim.gains.empty())
		return EndLeftReward();
	Deal deal{.deed = &takeSteps,
		.about = ToText(mType) + "#" + ToText(claim.taken) + "#" + ToText(claim.passTaken),
		.once = StepsDeal,
		.onEnd = Bind<&FenroActivityScript::Finish>(this)};
	if (Ledger::IsTooSoon(deal.once))
		return;
	std::vector<RecordRef<GSProto::ShopItemInfo>> rows;
	for (const Claim::Gain &gain : claim.gains)
		if (OpenMap::IsActivityMap() && gain.reward.shopId > 0) {
			const Award &award = gain.reward.award;
			rows.emplace_back(GSProto::ShopItemInfo{.iShopID = gain.reward.shopId, .iCount = award.value});
			UIBubblesScript::AddBubbleItems(
				award.id, gain.reward.shopId, award.value, gain.from, InFrontOfTrack, 0, true);
		} else {
			Give(gain.reward.award, gain.from);
		}
	if (!rows.empty())
		deal.request = {.iCmd = GSProto::CMD_BUY_SHOPITEM,
			.buyShopItem = GSProto::CMD_BUY_SHOPITEM_CS{.iShopID = -1, .lstShop = rows}};
	mPlace.taken = claim.taken;
	mPlace.passTaken = claim.passTaken;
	Ledger::Begin(deal);
}

void FenroActivityScript::Finish(bool isTaken)
{
	if (!isTaken)
		mPlace = PlaceIn(mType);
	ShowSteps(Exp());
	if (const auto home = UILogin::GetInstanceWithoutCreate())
		home->SetActivityState(false);
	if (const auto other = UINewMap::GetInstanceWithoutCreate())
		other->SetActivityState(false);
	EndLeftReward();
}

// Returns the price in diamonds; 0 when there is no further step to buy.
int FenroActivityScript::PriceOfNextStep() const
{
	const auto &row = WelfareFactory::GetInstance().GetActivityTimeItem(mType);
	const std::vector<int> prices = Global::SplitToIntArray(row->mDiamond, '#');
	return mPlace.reached < int(std::min(prices.size(), mFenroActivityItemList.size())) ? prices[mPlace.reached] : 0;
}

void FenroActivityScript::OfferNextStep()
{
	if (const int price = PriceOfNextStep(); price > 0)
		FenroActivityRewardMessageBoxScript::Open(mFenroActivityItemList[mPlace.reached]->ForAll().award, price,
			Bind<&FenroActivityScript::HandleBuyCallBack>(this), mType);
}

void FenroActivityScript::HandleBuyCallBack(enClickType answer)
{
	if (answer == enClickType::enType_YES) {
		const GSProto::AwardUnit cost = Diamonds(PriceOfNextStep());
		// While other rewards are being taken, and right after that, Take does nothing: the price has to come back.
		const auto buyStep = [self = Ref(*this)] {
			const bool isInTime = self && !Ledger::IsTooSoon(StepsDeal);
			if (isInTime)
				self->RemoveDiamondSuccess();
			return isInTime;
		};
		return Ledger::Begin({.price = {cost}, .onPaid = buyStep}); // a player with too few diamonds may say yes again
	}
	const LocManager &texts = LocManager::GetInstance();
	UIMessageBoxSgl::Open({.mTitle = texts.GetText(CommonText::Notice),
							  .mContent = texts.GetText(GiveUpQuestion),
							  .mLeftBtnDes = texts.GetText(CommonText::No),
							  .mRightBtnDes = texts.GetText(CommonText::Yes),
							  .mShowClose = false,
							  .mHarm = enMessageBoxHarm::Right},
		Bind<&FenroActivityScript::HandleGiveUpBuyCallBack>(this));
}

void FenroActivityScript::HandleGiveUpBuyCallBack(enClickType answer)
{
	UIMessageBoxSgl::PopHidden();
	if (answer != enClickType::enType_YES)
		return;
	FenroActivityRewardMessageBoxScript::Close();
	mHasAnswered = true;
	EndLeftReward();
	isMoveFinish = true; // CloseUI does nothing while the bar still runs
	CloseUI();
}

void FenroActivityScript::RemoveDiamondSuccess()
{
	FenroActivityRewardMessageBoxScript::Close();
	mHasAnswered = true;
	mPlace.reached++;
	ShowSteps(Exp());
	Take();
	EndLeftReward(); // at once, so that a player who closes the window now is not asked again
}

// Called when the player has all the rewards that he has earned in an ended activity. The next step is offered to him
// later. When he has answered, or when there is no further step, the record is deleted, so that the next activity of
// this kind begins from zero.
void FenroActivityScript::EndLeftReward()
{
	if (!mIsGetLeftReward)
		return;
	if (!mHasAnswered && PriceOfNextStep() > 0)
		return OpenTask(mType, mPlace.taken, mPlace.passTaken, mPlace.reached);
	if (IAPTools::GetInstance().PurchaseInProgress()) // it may be the pass
		return;
	ActivityManager::GetInstance().RemvoeActivityRecord(mType);
	PlayerNotes::Set(LocalConstKey::FenroActivityMapTip, "false");
}

void FenroActivityScript::OnHelpClick()
{
	FenroActivityHelpScript::OpenFor(mType);
}

void FenroActivityScript::OnBuyVIPClick()
{
	OpenWindow(enFuncName_FenroBuyVipMessageBox, {mType});
}

void FenroActivityScript::OnMapPlayClick()
{
	FenroMapSelectScript::OnActivityMapGoClick(mType);
}

// Unlocks the pass after its purchase. Purchases of other products change nothing.
void FenroActivityScript::HandleBuyProductEvent(const EventArgs_Buy_Product_Finish &bought)
{
	const auto &row = WelfareFactory::GetInstance().GetActivityTimeItem(mType);
	if (!bought.bIsOk || !row ||
		ShopFactory::productIDToShort(bought.mProductID) != ShopFactory::productIDToShort(row->mBuyVIPCost))
		return;
	SampleTipsSgl::Open(TextOf(CommonText::Thanks));
	ActivityManager::GetInstance().SetActivityVipValid(mType);
	mPlace.hasPass = true;
	SetDisplay();
	Take();
	UIRootCacheManager::Close(enFuncName_FenroBuyVipMessageBox);
}

void FenroActivityScript::CloseUI()
{
	if (!isMoveFinish)
		return;
	FenroUI::CloseUI();
	if (OpenMap::IsActivityMap())
		UIBubblesScript::DropMainMap();
	else
		UIBubblesScript::DropMap();
}
