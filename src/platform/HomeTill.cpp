#include "platform/HomeTill.h"

#include "config/CommonTexts.h"
#include "config/LocManager.h"
#include "config/PriceInDays.h"
#include "config/TextOf.h"
#include "core/BuildSystemConfig.h"
#include "engine/DateTime.h"
#include "engine/Random.h"
#include "engine/Text.h"
#include "model/OwnPlayer.h"
#include "model/PlayerNotes.h"
#include "model/ShopFactory.h"
#include "ui/UIMessageBoxSgl.h"
#include "windows/SampleTipsSgl.h"
#include "windows/UINetTipsSgl.h"

#include <algorithm>

namespace {
// The numbers of texts.
constexpr int Free = 63232, Tomorrow = 63233, TakesDays = 63234, Question = 63235, GetIt = 63236, DaysToGo = 63237;

// Return and save the order for a product that the player has bought, until the server has confirmed it. It is
// delivered again at every start, but only to this player.
std::string Order(const std::string &product)
{
	return PlayerNotes::Get("HomeTill " + product);
}
void NoteOrder(const std::string &product, const std::string &order)
{
	PlayerNotes::Set("HomeTill " + product, order);
}

int DaysFor(const std::string &product)
{
	const RecordRef<QVGame::StoreItem> row = ShopFactory::GetInstance().GetStoreItem(product);
	return row ? PriceInDays(*row) : 0;
}

// Returns the days that the player can still spend; negative when another device has spent them at the same time.
int SavedDays()
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	return profile ? profile->mLoginDays - profile->mCostMoneyCount : 0;
}
}

void HomeTill::Start(const std::vector<std::string> &products, Listener listener)
{
	if (!BuildSystemConfig::IsHomeServer())
		return Purchases::Start(products, std::move(listener));
	mListener = std::move(listener);
	mProducts.clear();
	for (const std::string &id : products)
		if (ShopFactory::GetInstance().GetStoreItem(id))
			mProducts.push_back({.id = id, .isAvailable = true, .currency = "USD"});
	Later([this] {
		mListener.started(*this);
		for (const Product &product : mProducts)
			if (const std::string order = Order(product.id); !order.empty())
				HandOver(product, order);
	});
}

std::vector<Product> HomeTill::Products() const
{
	for (const Product &product : mProducts)
		Find(product.id);
	return mProducts;
}

const Product *HomeTill::Find(const std::string &id) const
{
	const auto product = std::ranges::find(mProducts, id, &Product::id);
	if (product == mProducts.end())
		return nullptr;
	const RecordRef<QVGame::StoreItem> row = ShopFactory::GetInstance().GetStoreItem(id);
	product->title = row ? TextOf(row->mNameLocID) : "";
	const int price = DaysFor(id), missing = price > 0 ? price - SavedDays() : 0;
	product->isForLater = missing > 0;
	const int word = missing == 1 ? Tomorrow : price > 0 ? GetIt : Free;
	product->priceText = missing > 1 ? Format(TextOf(DaysToGo), missing) : TextOf(word);
	return &*product;
}

void HomeTill::Buy(const std::string &id)
{
	const Product *found = Find(id);
	if (!found)
		return;
	const int days = DaysFor(id), saved = SavedDays();
	if (days == 0)
		return Later([this, product = *found] { Sell(product); });
	if (found->isForLater) {
		SampleTipsSgl::Open(Format(TextOf(TakesDays), days, std::max(0, saved)));
		return mListener.purchaseFailed(*found, "the player has not saved enough days");
	}
	UINetTipsSgl::Hidden(); // the waiting sign must not show while the player thinks
	const LocManager &texts = LocManager::GetInstance();
	UIMessageBoxSgl::Open({.mTitle = found->title,
							  .mContent = Format(texts.GetText(Question), days, saved),
							  .mLeftBtnDes = texts.GetText(CommonText::No),
							  .mRightBtnDes = texts.GetText(CommonText::Yes),
							  .mShowClose = false}, // the purchase needs an answer
		[this, product = *found](enClickType answer) {
			UIMessageBoxSgl::PopHidden();
			if (answer != enClickType::enType_YES)
				return mListener.purchaseFailed(product, "the player does not want it");
			Sell(product);
		});
}

void HomeTill::Sell(const Product &product)
{
	const std::string order = ToText(DateTime::UtcNow().Ticks()) + "-" + std::to_string(RandomInt(1000, 10'000));
	NoteOrder(product.id, order);
	HandOver(product, order);
}

void HomeTill::HandOver(const Product &product, const std::string &order)
{
	Delivery delivery{.product = product, .receipt = "home till", .transaction = order};
	mListener.delivered(delivery);
	if (delivery.isComplete)
		Confirm(product.id);
}

void HomeTill::Confirm(const std::string &id)
{
	NoteOrder(id, "");
}
