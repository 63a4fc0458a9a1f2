#include "screens/economy/GiftOffers.h"

#include "config/TextOf.h"
#include "core/NumberLists.h"
#include "engine/Object.h"
#include "engine/Random.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "garden/OpenMap.h"
#include "model/BagSystem.h"
#include "model/ShopFactory.h"
#include "screens/economy/GiftGoods.h"
#include "ui/UITextureInfo.h"
#include "windows/enFuncName.h"

#include <algorithm>
#include <functional>
#include <utility>

DESCRIBE(FenroBuyLandScript, Open, OpenTask, mTextureTitle, mTextureInfoRole, mTextureBg, mSpriteIcon1, mSpriteIcon2)
DESCRIBE(FenroBuyNewPlayerGiftScript, Open, OpenTask)
DESCRIBE(FenroBuyAnimalGiftScript, Open, OpenTask, mTextureAnimals)
DESCRIBE(FenroBuyMagicStickGiftScript, Open, OpenTask)

namespace {
constexpr const char *BuyLandRoles[] = {"person0", "person1", "person2"};
constexpr int HomeLandText = 1012, OtherLandText = 1013;

// Returns the seconds that are left of an offer: some of it may have passed while it waited for other windows.
int LeftTime(const std::string &storeID, int countdown)
{
	const int left = ShopFactory::GiftLeftTime(storeID);
	return left > 0 ? std::min(left, countdown) : countdown;
}

// Opens an offer when its turn comes, unless its time is over by then, or it has been bought.
void OpenInTime(enFuncName window, const std::string &storeID, std::function<void()> open)
{
	UIRootCacheManager::OpenTask(window, [storeID, open = std::move(open)] {
		const RecordRef<QVGame::StoreItem> row = ShopFactory::GetInstance().GetStoreItem(storeID);
		if (row && !BagSystem::GetBagItemInfo(row->mGameItem) && ShopFactory::CheckGiftStoreTime(storeID))
			open();
	});
}
}

void FenroBuyLandScript::OpenTask(const std::string &strStoreID, int iCountdown)
{
	OpenInTime(enFuncName_FenroBuyLand, strStoreID, [=] { OpenByStoreID(strStoreID, iCountdown); });
}

void FenroBuyLandScript::OpenByStoreID(const std::string &strStoreID, int iCountdown)
{
	OpenOffer<FenroBuyLandScript>(strStoreID, iCountdown);
}

void FenroBuyLandScript::Open(int iShopID, int iCountdown)
{
	const auto rows = ShopFactory::GetInstance().GetAllStoreItemList();
	const auto row = std::ranges::find(rows, iShopID, [](const auto &row) { return row->mValue; });
	OpenByStoreID(row != rows.end() ? (*row)->mID : "", iCountdown);
}

void FenroBuyLandScript::Show(const QVGame::StoreItem &row)
{
	const bool isPack = row.mType == ThingsPack || row.mType == MarketGift;
	const bool isHome = OpenMap::IsMainGame();
	mTextureBg->SetDisplay(!row.mGiftBg.empty() ? row.mGiftBg
						   : isPack             ? "offer_rays"
						   : isHome             ? "land_hill"
												: "land_cape");
	// Without goods the texts stand together in the middle.
	const bool hasGoods = !row.mReward.empty(), hasPicture = !isPack || !row.mGiftTitleBg.empty();
	mGoods->GetObject().SetActive(hasGoods);
	const bool hasMoreToSay = row.mDesLocID2 > 0;
	mLabelDes->GetObject().SetLocalPosition({108, !hasGoods ? -6.f : hasPicture || !hasMoreToSay ? 78.f : 104.f, 0});
	mLabelDes2->GetObject().SetLocalPosition({108, !hasGoods ? -66.f : hasPicture ? 32.f : 44.f, 0});
	mTextureTitle->GetObject().SetLocalPosition({108, hasGoods ? 146.f : 78.f, 0});
	mSpriteIcon1->GetObject().SetActive(!isPack);
	mSpriteIcon2->GetObject().SetActive(!isPack);
	mTextureInfoRole->GetObject().SetActive(isPack);
	if (isPack) {
		mTextureTitle->SetDisplay(row.mGiftTitleBg);
		mTextureInfoRole->SetDisplay(BuyLandRoles[RandomInt(0, std::size(BuyLandRoles))]);
		return;
	}
	mTextureTitle->SetDisplay(isHome ? "bg_title_0" : "bg_title_2");
	mSpriteIcon1->SetSprite(isHome ? "item_1" : "item_2");
	mSpriteIcon2->SetSprite(isHome ? "ic_aman" : "ic_fman");
	mLabelDes2->SetText(TextOf(isHome ? HomeLandText : OtherLandText));
	mOnceObj->SetActive(false); // nobody buys land twice
}

void FenroBuyNewPlayerGiftScript::OpenTask(const std::string &strStoreID, int iCountdown)
{
	OpenInTime(enFuncName_FenroBuyNewPlayerGift, strStoreID, [=] { Open(strStoreID, iCountdown); });
}

void FenroBuyNewPlayerGiftScript::Open(const std::string &strStoreID, int iCountdown)
{
	OpenOffer<FenroBuyNewPlayerGiftScript>(strStoreID, LeftTime(strStoreID, iCountdown));
}

void FenroBuyAnimalGiftScript::OpenTask(const std::string &strStoreID, int iCountdown)
{
	OpenInTime(enFuncName_FenroBuyAnimalGift, strStoreID, [=] { Open(strStoreID, iCountdown); });
}

void FenroBuyAnimalGiftScript::Open(const std::string &strStoreID, int iCountdown)
{
	OpenOffer<FenroBuyAnimalGiftScript>(strStoreID, LeftTime(strStoreID, iCountdown));
}

void FenroBuyAnimalGiftScript::Show(const QVGame::StoreItem &row)
{
	const std::vector<int> pets = Global::SplitToIntArray(row.mGodBeast, '#');
	for (std::size_t i = 0; i < mTextureAnimals.size(); i++) {
		const bool isLarge = i + 1 == mTextureAnimals.size();
		mTextureAnimals[i]->GetObject().SetActive(pets.size() > 1);
		if (pets.size() > 1)
			mTextureAnimals[i]->SetDisplay(pets[isLarge ? 1 : 0]);
	}
}

void FenroBuyMagicStickGiftScript::OpenTask(const std::string &strStoreID)
{
	OpenInTime(enFuncName_FenroBuyMagicStickGift, strStoreID, [=] { Open(strStoreID); });
}

void FenroBuyMagicStickGiftScript::Open(const std::string &strStoreID)
{
	OpenOffer<FenroBuyMagicStickGiftScript>(strStoreID);
}
