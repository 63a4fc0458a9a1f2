#include "platform/HomeTill.h"

#include "config/CommonTexts.h"
#include "config/LocManager.h"
#include "config/TextOf.h"
#include "core/BuildSystemConfig.h"
#include "core/ServerClock.h"
#include "engine/DateTime.h"
#include "engine/Random.h"
#include "engine/Text.h"
#include "model/PlayerNotes.h"
#include "model/ShopFactory.h"
#include "ui/UIMessageBoxSgl.h"
#include "windows/SampleTipsSgl.h"
#include "windows/UINetTipsSgl.h"

#include <algorithm>
#include <cstdio>

namespace {
// Texts; the question has the price of a phone's store in it.
constexpr int Question = 63230, FreeHere = 63232, Tomorrow = 63233, HadToday = 63234;
constexpr int Diamonds = 0; // StoreItem::mType

// What the player has bought and the server has not confirmed yet, by product. It is handed over again at every start,
// to nobody else who plays on this device.
std::string Order(const std::string &product)
{
	return PlayerNotes::Get("HomeTill " + product);
}
void NoteOrder(const std::string &product, const std::string &order)
{
	PlayerNotes::Set("HomeTill " + product, order);
}

std::string PriceOnPhones(float price)
{
	char text[32];
	std::snprintf(text, sizeof text, "$%.2f", price);
	return text;
}

int Today()
{
	return int(ServerClock::GetWallTimeS() / ServerClock::Day);
}
std::string DayNote(const std::string &product)
{
	return "HomeTill day " + product;
}
bool IsGoneToday(const std::string &product)
{
	const RecordRef<QVGame::StoreItem> row = ShopFactory::GetInstance().GetStoreItem(product);
	return row && row->mType == Diamonds && PlayerNotes::GetNumber(DayNote(product)) == Today();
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
	product->isHadForNow = IsGoneToday(id);
	product->priceText = TextOf(product->isHadForNow ? Tomorrow : FreeHere);
	return &*product;
}

void HomeTill::Buy(const std::string &id)
{
	const Product *found = Find(id);
	if (!found)
		return;
	if (IsGoneToday(id)) {
		SampleTipsSgl::Open(TextOf(HadToday));
		return mListener.purchaseFailed(*found, "the player had it today");
	}
	UINetTipsSgl::Hidden(); // no server is late while the player thinks
	const LocManager &texts = LocManager::GetInstance();
	UIMessageBoxSgl::Open({.mTitle = found->title,
							  .mContent = Format(texts.GetText(Question),
								  PriceOnPhones(ShopFactory::GetInstance().StoreProductPrice(id))),
							  .mLeftBtnDes = texts.GetText(CommonText::No),
							  .mRightBtnDes = texts.GetText(CommonText::Yes),
							  .mShowClose = false}, // the purchase waits for the answer
		[this, product = *found](enClickType answer) {
			UIMessageBoxSgl::PopHidden();
			if (answer != enClickType::enType_YES)
				return mListener.purchaseFailed(product, "the player does not want it");
			const std::string order =
				ToText(DateTime::UtcNow().Ticks()) + "-" + std::to_string(RandomInt(1000, 10'000));
			NoteOrder(product.id, order);
			PlayerNotes::Set(DayNote(product.id), Today());
			mListener.started(*this); // it has another price now
			HandOver(product, order);
		});
}

void HomeTill::HandOver(const Product &product, const std::string &order)
{
	Delivery delivery{.product = product, .receipt = "home till", .transaction = order};
	mListener.delivered(delivery);
}

void HomeTill::Confirm(const std::string &id)
{
	NoteOrder(id, "");
}
