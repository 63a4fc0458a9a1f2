#include "screens/economy/GiftGoods.h"

#include "config/AwardList.h"
#include "core/GlobalEventManager.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/services/Purchases.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/ShopFactory.h"
#include "platform/IAPTools.h"
#include "ui/ButtonColor.h"
#include "ui/UITextureInfo.h"

#include <cstdio>

DESCRIBE(GiftGoods, mItems, mGrid, mLabelPercentage)
DESCRIBE(ProductPrice)

std::vector<GiftThing> ThingsOf(const QVGame::StoreItem &row)
{
	std::vector<GiftThing> things;
	const std::vector<std::string> fields = Split(row.mIconName, '#');
	if (fields.size() == 7)
		return {{.picture = fields[0], .count = fields[2]}, {.picture = fields[3], .count = fields[4]},
			{.picture = fields[5], .count = fields[6]}};
	if (!row.mIconName.empty() && fields.size() % 3 == 0) {
		// A thing with a unit has no "x" before its number, except the first of two.
		for (std::size_t i = 0; i < fields.size(); i += 3) {
			const std::string unit = fields[i + 1] == "Null" ? "" : fields[i + 1];
			const bool isCounted = unit.empty() || (i == 0 && fields.size() > 3);
			things.push_back({.picture = fields[i], .unit = unit, .count = (isCounted ? "x" : "") + fields[i + 2]});
		}
	} else if (row.mIconName.empty()) {
		for (const Award &award : ReadAwardList(row.mReward))
			if (award.type == GSProto::enAwardType_Element)
				things.push_back({.element = award.id, .count = "x" + ToText(award.value)});
	}
	return things;
}

bool IsForNothing(const std::string &productID)
{
	const Product *product = IAPTools::GetInstance().mInited ? Service<Purchases>().Find(productID) : nullptr;
	return product && product->price <= 0;
}

std::string WorthText(int percentage)
{
	return ToText(percentage) + "%";
}

void GiftGoods::Show(const QVGame::StoreItem &row)
{
	const std::vector<GiftThing> things = ThingsOf(row);
	for (std::size_t i = 0; i < mItems.size(); i++) {
		Object &cell = *mItems[i];
		cell.SetActive(i < things.size());
		if (i >= things.size())
			continue;
		const GiftThing &thing = things[i];
		const Ref<UITextureInfo> picture = cell.Find("Texture")->Get<UITextureInfo>();
		if (thing.element > 0)
			picture->SetDisplay(thing.element);
		else
			picture->SetDisplay(thing.picture);
		const Ref<Object> unit = cell.Find("Unit");
		unit->SetActive(!thing.unit.empty());
		if (!thing.unit.empty())
			unit->Get<UITextureInfo>()->SetDisplay(thing.unit);
		cell.Find("Label")->Get<Label>()->SetText(thing.count);
	}
	mGrid->LayOut();
	// The label lies on the upper right corner of the last thing.
	Object &more = *mLabelPercentage->GetObject().Parent();
	more.SetLocalPosition({things.size() * mGrid->cell.x / 2 - 36, more.LocalPosition().y, 0});
	more.SetActive(!IsForNothing(row.mID));
	mLabelPercentage->SetText(WorthText(row.mPercentage));
}

void ProductPrice::OnCreated()
{
	auto &events = GlobalEventManager::GetInstance();
	events.SubscribeEvent(EVENT_IAP_INIT, Bind<&ProductPrice::Draw>(this));
	// On a new day, the store of this machine has other prices (HomeTill).
	events.SubscribeEvent(EVENT_GLOBAL_REFRESH_PROPRERTY, Bind<&ProductPrice::Draw>(this));
}

void ProductPrice::Show(const std::string &productID)
{
	mProductID = productID;
	if (!IAPTools::GetInstance().mInited)
		IAPTools::GetInstance().Init();
	Draw();
}

void ProductPrice::Draw()
{
	if (mProductID.empty()) // the label shows no price
		return;
	const Product *product = IAPTools::GetInstance().mInited ? Service<Purchases>().Find(mProductID) : nullptr;
	const auto &row = ShopFactory::GetInstance().GetStoreItem(mProductID);
	char price[32];
	std::snprintf(price, sizeof price, "$%.2f", row ? row->mPrice : 0);
	Label &words = *GetObject().Get<Label>();
	words.SetText(product ? product->priceText : price);
	if (const Ref<Sprite> button = GetObject().Parent()->Get<Sprite>())
		SetButtonColor(*button, words, product && product->isForLater ? ButtonColor::Grey : ButtonColor::Green);
}
