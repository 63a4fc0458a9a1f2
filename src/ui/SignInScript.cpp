#include "ui/SignInScript.h"

#include "config/DailyTaskFactory.h"
#include "config/ItemFactory.h"
#include "config/LocManager.h"
#include "config/ShopItemInfo.h"
#include "config/TimeTexts.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "model/Ledger.h"
#include "ui/QVGridScript.h"
#include "ui/SignInSgl.h"
#include "ui/UIRewardsShowSgl.h"
#include "ui/VornBagItemScript.h"
#include "windows/enFuncName.h"

DESCRIBE(SignInItemScript, mGameItemScript, mDay, mHighLight, mHaveGet)
DESCRIBE(SignInScript, mMonth, mSignCount, mGrid, mBtn, OnSignIn, OnClose)

namespace {
constexpr float SeenFor = 2; // seconds until the calendar closes by itself

bool IsOfBoard(const GSProto::AwardUnit &award)
{
	if (award.iType == GSProto::enAwardType_Prop)
		return award.iId != GSProto::enPropId_Diamond;
	const int counter = award.iType == GSProto::enAwardType_Item ? ItemFactory::ItemID2PropID(award.iId) : 0;
	return counter >= 0 && counter != GSProto::enPropId_Diamond;
}
}

void SignInItemScript::SetDisplay(int day, const std::string &award, State state)
{
	mState = state;
	mDay->SetText(ToText(day));
	const std::vector<ShopItemInfo> awards = ItemFactory::GetInstance().CSVStringToShopItemList(award);
	mGameItemScript->GetObject().SetActive(!awards.empty());
	if (!awards.empty())
		mGameItemScript->SetDisPlay(awards[0]);
	mHighLight->SetActive(state == State::CanGet);
	mHaveGet->SetActive(state == State::HaveGet);
}

void SignInItemScript::TouchPressed(bool isPressed)
{
	QVBaseCellScript::TouchPressed(isPressed);
	mGameItemScript->TouchPressed(isPressed);
}

void SignInScript::RefreshUI(const GSProto::CMD_QUERY_SIGNIN_SC &data)
{
	mData = data;
	const LocManager &texts = LocManager::GetInstance();
	mMonth->SetText(Format(texts.GetText(enLanguage::KEY_SIGHIN_MONTHDES), timeTexts::Month(data.iCurMonth)));
	mSignCount->SetText(Format(texts.GetText(enLanguage::KEY_SIGHIN_COUNTDES), data.iAccSignIn));
	mBtn->SetActive(data.bCanGetAward);
	mGrid->onSetCell.Set(Bind<&SignInScript::SetCell>(this));
	mGrid->onCellClick.Set(Bind<&SignInScript::OnCellClick>(this));
	mGrid->SetCount(DailyTaskFactory::GetInstance().GetSignInItemByMonth(data.iCurMonth).size());
}

void SignInScript::SetCell(QVBaseCellScript &cell)
{
	using State = SignInItemScript::State;
	const auto days = DailyTaskFactory::GetInstance().GetSignInItemByMonth(mData.iCurMonth);
	const auto &day = days.at(cell.Index());
	const bool isNext = cell.Index() == mData.iAccSignIn;
	const State state = cell.Index() < mData.iAccSignIn ? State::HaveGet
						: isNext && mData.bCanGetAward  ? State::CanGet
														: State::Normal;
	static_cast<SignInItemScript &>(cell).SetDisplay(day->mDay, day->mAward, state);
}

void SignInScript::TakeDay(const std::vector<ShopItemInfo> &awards)
{
	if (!mData.bCanGetAward)
		return;
	UIRewardsShowSgl::Open(awards, Bind<&SignInScript::Leave>(this));
	mData.bCanGetAward = false;
	mData.iAccSignIn++;
	RefreshUI(mData);
	CallLater<&SignInScript::Leave>(SeenFor);
}

void SignInScript::OnCellClick(QVBaseCellScript &cell)
{
	if (static_cast<SignInItemScript &>(cell).GetState() == SignInItemScript::State::CanGet)
		OnSignIn();
}

// Fetches the award of the day. The server gives diamonds and items for the bag, the board gives all else.
void SignInScript::OnSignIn()
{
	const auto days = DailyTaskFactory::GetInstance().GetSignInItemByMonth(mData.iCurMonth);
	if (!mData.bCanGetAward || mData.iAccSignIn >= int(days.size()))
		return;
	Deal deal{.request = {.iCmd = GSProto::CMD_SIGNIN_GETAWARD},
		.about = ToText(mData.iCurMonth) + "#" + ToText(mData.iAccSignIn),
		.once = "calendar",
		.from = mGrid->GetData(mData.iAccSignIn)->GetObject().Position()};
	for (const auto &award : ItemFactory::GetInstance().CSVStringToAwardUnitList(days[mData.iAccSignIn]->mAward))
		(IsOfBoard(award) ? deal.gift : deal.serverGives).push_back(award);
	Ledger::Begin(deal);
}

void SignInScript::Leave()
{
	if (const Ref<UIRewardsShowScript> awards = UIRewardsShowSgl::GetOpen())
		return awards->OnClose(); // which calls this again
	const std::optional<Func> top = UIRootCacheManager::GetInstance().Peek();
	if (top && top->mFunc == enFuncName_SignIn)
		OnClose();
}

void SignInScript::OnClose()
{
	SignInSgl::PopHidden();
}
