#include "model/Payment.h"

#include "config/ItemFactory.h"
#include "config/TextOf.h"
#include "model/BagSystem.h"
#include "model/Ledger.h"
#include "model/OwnPlayer.h"
#include "model/ShopFactory.h"
#include "windows/ClickAnswer.h"
#include "windows/SampleTipsSgl.h"
#include "windows/UIRootCacheManager.h"
#include "windows/enFuncName.h"

#include <algorithm>

using namespace GSProto;

namespace {
// Tells the player that he has too little of a counter. A window that offers more is shown at the same time.
void SayTooLittle(int counter)
{
	SampleTipsSgl::Open(TextOf(Currency::Of(counter)->missingText));
}
}

ePropId Payment::CurrencyOf(int type, int id)
{
	const Currency *currency = type == enAwardType_Item   ? Currency::OfItem(id)
							   : type == enAwardType_Prop ? Currency::Of(id)
														  : nullptr;
	return currency && currency->missingText ? currency->counter : eP_None;
}

void Payment::Agree(const std::vector<AwardUnit> &costs, Handler<const Price *> agreed)
{
	auto payment = std::make_shared<Payment>();
	payment->mAgreed = std::move(agreed);
	payment->Read(costs);
	payment->Test();
}

void Payment::Read(const std::vector<AwardUnit> &costs)
{
	for (const AwardUnit &cost : costs) {
		const ePropId counter = CurrencyOf(cost.iType, cost.iId);
		if (cost.iVal <= 0 || (counter == eP_None && cost.iType != enAwardType_Item))
			continue;
		if (counter == eP_Diamond) {
			if (mPrice.diamonds == 0)
				mPrice.diamonds = cost.iVal;
			continue;
		}
		std::vector<Award> &lines = counter == eP_None ? mPrice.items : mPrice.counters;
		const Award added{counter == eP_None ? enAwardType_Item : enAwardType_Prop,
			counter == eP_None ? cost.iId : int(counter), cost.iVal};
		if (auto line = std::ranges::find(lines, added.id, &Award::id); line != lines.end())
			line->value += added.value;
		else
			lines.push_back(added);
	}
}

void Payment::Test()
{
	if (!HasDiamonds() || !HasItems())
		return End(false);
	for (const Award &line : mPrice.counters)
		if (line.id != eP_Gold && Missing(line) > 0) {
			ShowMore(line);
			SayTooLittle(line.id);
			return End(false);
		}
	for (Award &line : mPrice.counters)
		if (const int missing = Missing(line); missing > 0)
			return OfferGold(line, missing);
	End(true);
}

bool Payment::HasDiamonds() const
{
	if (mPrice.diamonds == 0 || Missing({enAwardType_Prop, eP_Diamond, mPrice.diamonds}) <= 0)
		return true;
	SayTooLittle(eP_Diamond);
	OpenWindow(enFuncName_FenroBuyDiamond);
	return false;
}

bool Payment::HasItems() const
{
	const Ref<BagSystem> bag = OwnSystem<BagSystem>();
	for (const Award &line : mPrice.items)
		if (!bag || bag->GetSameItemCount(line.id) < line.value) {
			const auto &item = ItemFactory::GetInstance().GetItem(line.id);
			BagSystem::NotEnoughAssetTip(item ? item->mNameLocID : 0);
			return false;
		}
	return true;
}

// Returns how much the player lacks for an entry of a price. What deals under way have yet to take is not his any more.
int Payment::Missing(const Award &line) const
{
	const int owned = std::max(BoardCounters::GetInstance().Get(ePropId(line.id)), 0);
	return line.value + Ledger::GetInstance().SetAside(line.id) - owned;
}

// Opens the window that sells a currency, or the one that tells where to get it.
void Payment::ShowMore(const Award &line)
{
	if (line.id == eP_MagicStick && PlayInfoData::iCurrentLevel() >= LevelOfOffers)
		OpenWindow(enFuncName_FenroBuyMagicStick);
	else
		OpenWindow(enFuncName_FenroNoSpecialGoldTip,
			{AwardUnit{.iType = enAwardType_Prop, .iId = line.id, .iVal = line.value}});
}

void Payment::OfferGold(Award &line, int missing)
{
	if (auto before = std::exchange(*asking, weak_from_this()).lock()) {
		before->End(false);
		if (asking->lock() != shared_from_this())
			return; // the caller of `before` has begun yet another payment, which has ended this one
	}
	const int price = ShopFactory::DiamondsForGold(missing);
	const OnEventCallBack answered = [self = shared_from_this(), &line, missing, price](enClickType answer) {
		if (asking->lock() != self)
			return;
		asking->reset();
		UIRootCacheManager::Close(enFuncName_FenroGoldMessageBox);
		if (answer != enClickType::enType_YES)
			return self->End(false);
		line.value -= missing;
		self->mPrice.diamonds += price;
		self->End(self->HasDiamonds());
	};
	OpenWindow(enFuncName_FenroGoldMessageBox, {missing, answered});
	SayTooLittle(eP_Gold);
}

void Payment::End(bool isAgreed)
{
	std::exchange(mAgreed, {})(isAgreed ? &mPrice : nullptr);
}
