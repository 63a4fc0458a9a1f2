#include "screens/home/UIDayTaskItemScript.h"

#include "config/AwardList.h"
#include "config/CommonTexts.h"
#include "config/DailyTaskFactory.h"
#include "config/GameItem.h"
#include "config/ItemFactory.h"
#include "config/LocManager.h"
#include "config/PlayerFactory.h"
#include "config/TextOf.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "garden/BoardCounters.h"
#include "garden/ElementFactory.h"
#include "login/TaskTrade.h"
#include "model/Ledger.h"
#include "model/OwnPlayer.h"
#include "model/PlayerEvents.h"
#include "model/PlayerSystem.h"
#include "model/ShopFactory.h"
#include "screens/economy/CoinInfoPanel.h"
#include "screens/economy/FenroBuyMonthCardScript.h"
#include "screens/home/DayActivityScript.h"
#include "screens/home/FenroTaskFinishScript.h"
#include "ui/LabelAmbilightScript.h"
#include "ui/QVGridScript.h"
#include "ui/UIMessageBoxSgl.h"
#include "ui/UITextureInfo.h"

#include <algorithm>

DESCRIBE(UIDayTaskItemScript, mLabelName, mNameLight, mPropress, mLabelPropress, mRewardGrid, mGetBtn, mJumpBtn,
	mCompleteObj, mTradeBtn, mLockBtn, mBg, mTextureIcon, mPrefabReward, mActivity, OnReceiveAchievementClick,
	OnJumpClick, OnRefreshTaskBtnClick, OnLockPTClick)

namespace {
constexpr int AnotherTask = 0; // asks the server for another task

// Numbers of texts in the box that trades a task.
constexpr int TradeTitle = 803, TradeForDiamonds = 804, TradeForFree = 805, TradeButton = 806;
constexpr int NeedsCard = 557;

const RecordRef<QVGame::DayTaskItem> &DayRow(const RecordRef<GSProto::DayTaskData> &task)
{
	return DailyTaskFactory::GetInstance().GetDayTaskItem(task ? task->iTaskID : 0);
}

const RecordRef<QVGame::AchievementItem> &DayRow(const RecordRef<GSProto::AchievementItem> &achievement)
{
	return PlayerFactory::GetInstance().GetAchievementItem(achievement ? achievement->iAchievementID : 0);
}

std::string NameOfTask(const QVGame::DayTaskItem &row)
{
	return Format(TextOf(row.mName), row.mGoal);
}

// The names of a task's deals.
std::string ClaimOf(int task)
{
	return "task of the day " + ToText(task);
}
constexpr char Trade[] = "another task for ";
std::string TradeOf(int task)
{
	return Trade + ToText(task);
}

bool IsTradeFree()
{
	return *isTaskTradeFree && !Ledger::IsAnyUnconfirmed(Trade);
}

int TradePrice()
{
	return TryReadInt(PlayerFactory::GetInstance().GetGlobalValue(enGlobal::KEY_TASK_REFRESHCOST)).value_or(0);
}

// After a trade, the window requests the new list. After a refusal it is requested here, as the shown one may be out of
// date.
void OnTraded(bool isTraded)
{
	if (isTraded)
		isTaskTradeFree = false;
	else
		PlayerSystem::SendTaskRequest();
}

// Trades the task if the player agrees. The server itself takes the diamonds.
void OnTradeAnswer(int task, enClickType answer)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (answer != enClickType::enType_YES || !profile)
		return UIMessageBoxSgl::PopHidden();
	if (!IsTradeFree() && profile->mDiamond < TradePrice())
		return UIMessageBoxSgl::Open(enMessageGetMoreType::enType_Diamond);
	UIMessageBoxSgl::PopHidden();
	PlayerSystem::SendBuyDayTaskRequest(AnotherTask, task, {.once = TradeOf(task), .onEnd = Bind<&OnTraded>()});
}
}

bool UIDayTaskItemScript::IsFromServer(const Award &award)
{
	return award.type == GSProto::enAwardType_Prop && award.id == GSProto::enPropId_Diamond;
}

void UIDayTaskItemScript::SetDisPlay(const RecordRef<GSProto::DayTaskData> &task)
{
	mData = task;
	mData2 = {};
	if (!task && mActivity)
		return mActivity->ShowActivity();
	const auto &row = DayRow(task);
	if (!row)
		return;
	ShowIcon(row->mArt);
	ShowName(NameOfTask(*row), row->mIsPassTitan == 1);
	ShowState();
	Reward(row->mAward);
}

void UIDayTaskItemScript::SetDisPlay2(const RecordRef<GSProto::AchievementItem> &achievement)
{
	mData = {};
	mData2 = achievement;
	const auto &row = DayRow(achievement);
	if (!row)
		return;
	ShowIcon(row->mAchievementIcon);
	ShowName(Format(TextOf(row->mAchievementDesID), row->mMaxProgress));
	const bool isDone = achievement->iCurProgress >= row->mMaxProgress;
	Show(achievement->bGetReward ? Taken
		 : isDone                ? CanBeTaken
								 : UnderWay,
		achievement->iCurProgress, row->mMaxProgress);
	mTradeBtn->SetActive(false);
	Reward(row->mReward);
}

void UIDayTaskItemScript::ShowName(const std::string &name, bool isSpecial)
{
	mNameLight->StopAmbilight();
	mLabelName->SetText(name);
	if (isSpecial)
		mNameLight->SetAmbilight();
}

// Shows the picture of a task: an element, an item, or a texture of its own.
void UIDayTaskItemScript::ShowIcon(const std::string &art)
{
	const std::vector<Award> icon = ReadAwardList(art);
	if (icon.empty())
		mTextureIcon->SetDisplay(art);
	else if (icon[0].type == GSProto::enAwardType_Element)
		mTextureIcon->SetDisplay(icon[0].id);
	else if (const auto &item = ItemFactory::GetInstance().GetItem(icon[0].id, icon[0].type, 0))
		mTextureIcon->SetDisplay(item->mUIArtID);
}

void UIDayTaskItemScript::ShowState()
{
	const auto &row = DayRow(mData);
	if (!row)
		return;
	Show(mData->iGetRewardStatus, mData->iCurGoal, row->mGoal, row->mIsPassTitan == 1);
	if (Ledger::IsUnderway(ClaimOf(mData->iTaskID)))
		mGetBtn->SetActive(false);
	if (Ledger::IsUnderway(TradeOf(mData->iTaskID)))
		mTradeBtn->SetActive(false);
}

void UIDayTaskItemScript::Show(int status, int done, int goal, bool isForCard)
{
	done = std::min(done, goal);
	const RecordRef<PlayInfoData> profile = OwnProfile();
	const bool lacksCard = isForCard && !(profile && profile->mTokenChestEnable);
	mGetBtn->SetActive(status == CanBeTaken && !lacksCard);
	mLockBtn->SetActive(status == CanBeTaken && lacksCard);
	mJumpBtn->SetActive(status == UnderWay);
	mTradeBtn->SetActive(status == UnderWay);
	mCompleteObj->SetActive(status == Taken);
	mLabelPropress->SetText(Format(status != Taken && done < goal ? "[ff0000]{0}[-]/{1}" : "{0}/{1}", done, goal));
	mPropress->SetValue(goal > 0 ? float(done) / goal : 1);
	// For tasks of the monthly card only the name shines.
	mBg->SetSprite(status == Taken ? "card_still" : status == CanBeTaken && !isForCard ? "card_ready" : "panel_white");
}

void UIDayTaskItemScript::Reward(const std::string &awards)
{
	for (int i = mRewardGrid->GetObject().ChildCount() - 1; i >= 0; i--)
		DestroyNow(mRewardGrid->GetObject().Child(i));
	for (const GameItem &item : ItemFactory::GetInstance().CSVStringToItemList(awards)) {
		const Ref<Object> entry = AddChild(mRewardGrid->GetObject(), *mPrefabReward);
		entry->SetActive(true);
		if (item.itemData)
			entry->GetBelow<UITextureInfo>()->SetDisplay(item.itemData->mSmallArtID);
		entry->GetBelow<Label>()->SetText(ToText(item.Count));
	}
	mRewardGrid->LayOut();
}

void UIDayTaskItemScript::OnReceiveAchievementClick()
{
	if (mData2)
		return FenroTaskFinishScript::TakeReward(mData2->iAchievementID);
	const auto &row = DayRow(mData);
	if (!row)
		return;
	Deal deal{.request = {.iCmd = GSProto::CMD_DAY_TASK_GET_REWARD,
				  .csDayTaskGetReward = GSProto::CMD_DAY_TASK_GET_REWARD_CS{.iTaskID = row->mID}},
		.gift = ItemFactory::GetInstance().CSVStringToAwardUnitList(row->mAward),
		.once = ClaimOf(row->mID),
		.from = GetObject().Position(),
		.onEnd = Bind<&UIDayTaskItemScript::OnTaken>(this)};
	for (const GSProto::AwardUnit &award : deal.gift)
		if (IsFromServer({award.iType, award.iId, award.iVal}))
			deal.serverGives.push_back(award);
	std::erase_if(deal.gift, [](const auto &award) { return IsFromServer({award.iType, award.iId, award.iVal}); });
	Ledger::Begin(deal);
	ShowState();
}

// Called when the server has answered a claim. If the reward was given, the new list shows it.
void UIDayTaskItemScript::OnTaken(bool isTaken)
{
	if (!isTaken)
		ShowState();
}

void UIDayTaskItemScript::HandleReward(const QVGridScript &list, const EventArgs_DayTaskReq &taken)
{
	for (const Ref<QVBaseCellScript> &cell : list.Cells()) {
		const Ref<UIDayTaskItemScript> item = cell->GetObject().Get<UIDayTaskItemScript>();
		if (taken.iTaskID <= 0 || !item || item->GetDayTaskID() != taken.iTaskID)
			continue;
		PlayerSystem::SendAchievementRedRequest(0);
		item->PlayAnimation();
	}
}

void UIDayTaskItemScript::PlayAnimation()
{
	const auto &row = DayRow(mData);
	if (!row)
		return;
	for (const Award &award : ReadAwardList(row->mAward)) {
		if (!IsFromServer(award))
			continue;
		BoardCounters::GetInstance().Add(eP_DiamondLifeEarned, award.value);
		ShopFactory::NotifyUIPropChanged(eP_Diamond, award.value, GetObject().Position());
	}
}

void UIDayTaskItemScript::OnJumpClick()
{
	if (const auto &achievement = DayRow(mData2))
		return CoinInfoPanel::ShowTask(achievement->mFunctionJump);
	const auto &row = DayRow(mData);
	if (!row)
		return CoinInfoPanel::ShowTask(1);
	// Some tasks are about making an element, and have its number.
	const bool isMaking =
		ElementFactory::GetInstance().KindItem(row->mTaskFinishType).mCombineDayTaskType == row->mTaskFinishType;
	CoinInfoPanel::ShowTask(row->mFunctionJump, isMaking ? row->mTaskFinishType : 0);
}

// Tells the player that this reward needs the monthly card, and offers him the card.
void UIDayTaskItemScript::OnLockPTClick()
{
	UIMessageBoxSgl::Open({.mTitle = TextOf(CommonText::Notice),
							  .mContent = TextOf(NeedsCard),
							  .mLeftBtnDes = TextOf(enLanguage::KEY_MESSAGEBOX_CANCEL),
							  .mRightBtnDes = TextOf(enLanguage::KEY_CONFIRM),
							  .mShowClose = false},
		[](enClickType answer) {
			UIMessageBoxSgl::PopHidden();
			if (answer == enClickType::enType_YES)
				FenroBuyMonthCardScript::Open(ShopFactory::productIDToStore(
					PlayerFactory::GetInstance().GetGlobalValue(enGlobal::KEY_MONTH_CARD_GIFTID)));
		});
}

void UIDayTaskItemScript::OnRefreshTaskBtnClick()
{
	const auto &row = DayRow(mData);
	if (!row)
		return;
	const LocManager &texts = LocManager::GetInstance();
	MessageBoxData question{.mTitle = texts.GetText(TradeTitle)};
	if (IsTradeFree()) {
		question.mMessageBoxType = enMessageBoxType::enType_OK;
		question.mContent = texts.GetText(TradeForFree);
		question.mMidBtnDes = texts.GetText(TradeButton);
	} else {
		question.mMessageBoxType = enMessageBoxType::enType_COST_CANCEL;
		question.mContent = Format(texts.GetText(TradeForDiamonds), NameOfTask(*row));
		question.mLeftBtnDes = texts.GetText(enLanguage::KEY_MESSAGEBOX_CANCEL);
		question.mRightBtnDes = texts.GetText(TradeButton);
		question.mCost = TradePrice();
	}
	// The task is noted, as this cell may show another one when a new list comes while the player reads.
	UIMessageBoxSgl::Open(question, [task = row->mID, self = Ref(*this)](enClickType answer) {
		OnTradeAnswer(task, answer);
		if (self)
			self->ShowState();
	});
}
