#include "model/Payment.h"

#include "board/TileMapEditorManager.h"
#include "model/ShopFactory.h"
#include "model/ShopSystem.h"
#include "ui/LocManager.h"
#include "ui/MessageBoxData.h"
#include "ui/SampleTipsSgl.h"
#include "ui/UIRootCacheManager.h"
#include "ui/enFuncName.h"

#include <algorithm>

using namespace GSProto;

namespace {
// All that things can cost, with what is said to somebody who has too little.
constexpr struct {
	ePropId counter;
	int prop;
	int item; // that stands for it; -1 when none may
	int missingText;
} currencies[] = {
	{eP_Diamond, enPropId_Diamond, 1008, enLanguage::KEY_STR_750},
	{eP_Gold, enPropId_Gold, 1007, enLanguage::KEY_JUNXIAN_GROUP1},
	{eP_Conch, enPropId_Conch, -1, enLanguage::KEY_STR_2283},
	{eP_Clover, enPropId_Clover, -1, enLanguage::KEY_STR_2284},
	{eP_Flower, enPropId_Flower, -1, enLanguage::KEY_STR_2285},
};

ePropId CurrencyOf(const AwardUnit &cost)
{
	for (const auto &currency : currencies)
		if (cost.iType == enAwardType_Prop ? cost.iId == currency.prop
										   : cost.iType == enAwardType_Item && cost.iId == currency.item)
			return currency.counter;
	return eP_None;
}

void SayMissing(ePropId counter)
{
	const auto *currency =
		std::ranges::find(currencies, counter, [](const auto &currency) { return currency.counter; });
	SampleTipsSgl::Open(LocManager::GetInstance().GetText(currency->missingText));
}
}

void Payment::Begin(const std::vector<AwardUnit> &costs, Handler<bool> done)
{
	auto payment = std::make_shared<Payment>();
	payment->mDone = std::move(done);
	payment->Read(costs);
	payment->Test();
}

void Payment::Read(const std::vector<AwardUnit> &costs)
{
	for (const AwardUnit &cost : costs) {
		const ePropId counter = CurrencyOf(cost);
		if (counter == eP_None || cost.iVal <= 0)
			continue;
		if (counter == eP_Diamond) {
			if (mDiamonds == 0)
				mDiamonds = cost.iVal;
			continue;
		}
		auto line = std::ranges::find(mLines, counter, &Line::counter);
		if (line == mLines.end())
			mLines.push_back({counter, cost.iVal});
		else
			line->amount += cost.iVal;
	}
}

void Payment::Test()
{
	if (!HasDiamonds())
		return End(false);
	for (const Line &line : mLines)
		if (line.counter != eP_Gold && Missing(line) > 0) {
			SayMissing(line.counter);
			OpenWindow(enFuncName_FenroNoSpecialGoldTip,
				{AwardUnit{.iType = enAwardType_Prop, .iId = line.counter, .iVal = line.amount}});
			return End(false);
		}
	for (Line &line : mLines)
		if (const int missing = Missing(line); missing > 0)
			return OfferGold(line, missing);
	TakeDiamonds();
}

bool Payment::HasDiamonds()
{
	if (mDiamonds == 0 || mDiamonds <= BoardCounters::GetInstance().Get(eP_Diamond))
		return true;
	SayMissing(eP_Diamond);
	OpenWindow(enFuncName_FenroBuyDiamond);
	return false;
}

// What waits for the server to take its diamonds has the rest of its price set aside.
int Payment::Missing(const Line &line) const
{
	int missing = line.amount - std::max(BoardCounters::GetInstance().Get(line.counter), 0);
	for (const auto &[key, other] : *costDiamondDic)
		for (const Line &taken : other->mLines)
			if (taken.counter == line.counter)
				missing += taken.amount;
	return missing;
}

void Payment::OfferGold(Line &line, int missing)
{
	SayMissing(eP_Gold);
	if (auto before = std::exchange(*asking, weak_from_this()).lock()) {
		before->End(false);
		if (asking->lock() != shared_from_this())
			return; // its caller has begun another one, which has ended this one
	}
	const int price = ShopFactory::DiamondsForGold(missing);
	const OnEventCallBack answered = [self = shared_from_this(), &line, missing, price](enClickType answer) {
		if (asking->lock() != self)
			return;
		asking->reset();
		UIRootCacheManager::Close(enFuncName_FenroGoldMessageBox);
		if (answer != enClickType::enType_YES)
			return self->End(false);
		line.amount -= missing;
		self->mDiamonds += price;
		if (self->HasDiamonds())
			self->TakeDiamonds();
		else
			self->End(false);
	};
	OpenWindow(enFuncName_FenroGoldMessageBox, {missing, answered});
}

void Payment::TakeDiamonds()
{
	if (mDiamonds == 0)
		return TakeRest();
	const int key = ShopSystem::NewExchangeKey();
	costDiamondDic->emplace(key, shared_from_this());
	ShopSystem::SendChangeDiamondRequest(-mDiamonds, key);
}

void Payment::OnDiamondsAnswered(int key, bool isTaken)
{
	auto payment = costDiamondDic->extract(key);
	if (payment.empty())
		return;
	if (!isTaken)
		payment.mapped()->End(false);
	else if (payment.mapped()->mIsGivenUp)
		ShopSystem::SendChangeDiamondRequest(payment.mapped()->mDiamonds);
	else
		payment.mapped()->TakeRest();
}

void Payment::TakeRest()
{
	for (const Line &line : mLines) {
		BoardCounters::GetInstance().Add(line.counter, -line.amount);
		TileMapEditorManager::NotifyUIPropChanged(line.counter, -line.amount, 0, {});
	}
	End(true);
}

void Payment::GiveUpAll()
{
	const auto payments = *costDiamondDic; // a caller may begin another one
	for (const auto &[key, payment] : payments) {
		payment->mIsGivenUp = true;
		payment->mLines.clear(); // no longer set aside
		payment->End(false);
	}
}

void Payment::End(bool isPaid)
{
	std::exchange(mDone, {})(isPaid);
}
