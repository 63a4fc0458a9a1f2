#include "platform/HomeTill.h"

#include "config/CommonTexts.h"
#include "config/LocManager.h"
#include "config/TextOf.h"
#include "core/BuildSystemConfig.h"
#include "engine/DateTime.h"
#include "engine/Random.h"
#include "engine/Text.h"
#include "model/PlayerNotes.h"
#include "model/ShopFactory.h"
#include "ui/UIMessageBoxSgl.h"

#include <algorithm>
#include <cstdio>

namespace {
constexpr int Question = 63230; // a text with the name and the price in it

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

std::string PriceText(float price)
{
	char text[32];
	std::snprintf(text, sizeof text, "$%.2f", price);
	return text;
}
}

void HomeTill::Start(const std::vector<std::string> &products, Listener listener)
{
	if (!BuildSystemConfig::IsHomeServer())
		return Purchases::Start(products, std::move(listener));
	mListener = std::move(listener);
	mProducts.clear();
	for (const std::string &id : products)
		if (const RecordRef<QVGame::StoreItem> row = ShopFactory::GetInstance().GetStoreItem(id))
			mProducts.push_back({.id = id,
				.isAvailable = true,
				.title = TextOf(row->mNameLocID),
				.priceText = PriceText(row->mPrice),
				.price = row->mPrice,
				.currency = "USD"});
	Later([this] {
		mListener.started(*this);
		for (const Product &product : mProducts)
			if (const std::string order = Order(product.id); !order.empty())
				HandOver(product, order);
	});
}

const Product *HomeTill::Find(const std::string &id) const
{
	const auto product = std::ranges::find(mProducts, id, &Product::id);
	return product == mProducts.end() ? nullptr : &*product;
}

void HomeTill::Buy(const std::string &id)
{
	const Product *found = Find(id);
	if (!found)
		return;
	const LocManager &texts = LocManager::GetInstance();
	UIMessageBoxSgl::Open({.mTitle = found->title,
							  .mContent = Format(texts.GetText(Question), found->priceText),
							  .mLeftBtnDes = texts.GetText(CommonText::No),
							  .mRightBtnDes = texts.GetText(CommonText::Yes),
							  .mShowClose = false}, // the screen waits for the answer
		[this, product = *found](enClickType answer) {
			UIMessageBoxSgl::PopHidden();
			if (answer != enClickType::enType_YES)
				return mListener.purchaseFailed(product, "the player does not want it");
			const std::string order =
				ToText(DateTime::UtcNow().Ticks()) + "-" + std::to_string(RandomInt(1000, 10'000));
			NoteOrder(product.id, order);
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
