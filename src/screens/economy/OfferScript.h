#pragma once

#include "records/qv_shop.h"
#include "windows/FenroUI.h"

#include <string>

class GiftGoods;
class Label;
class ProductPrice;
struct EventArgs_Buy_Product_Finish;

// The common part of all windows that offer something for real money: the price, the time that is left, the button, and
// the thanks. By then the player has what was in the pack (see IAPTools.h). Such a window opens like this:
//
//     void FenroBuyNewPlayerGiftScript::Open(const std::string &strStoreID, int iCountdown)
//     {
//         OpenOffer<FenroBuyNewPlayerGiftScript>(strStoreID, iCountdown);
//     }
class OfferScript : public FenroUI {
public:
	void OnBuyClick();

protected:
	void OnCreated() override;

	// Opens the window for a product. With a countdown the window shows the time that is left, and stays open when it
	// is over. If there is no such product, the player is told, and no window opens.
	template <class Window>
	static Ref<Window> OpenOffer(const std::string &strStoreID, int iCountdown = 0)
	{
		const Ref<Window> window = IsForSale(strStoreID) ? UIRootCacheManager::GetFunc<Window>() : nullptr;
		if (window)
			window->Offer(strStoreID, iCountdown);
		return window;
	}
	void Offer(const std::string &strStoreID, int iCountdown = 0);
	// Shows what else the window has to say of the pack.
	virtual void Show(const QVGame::StoreItem &) {}
	// Whether this window has sold the product. If so, Thank is called, which by default closes the window.
	virtual bool IsSoldHere(const std::string &product) const;
	virtual void Thank(const QVGame::StoreItem &) { CloseUI(); }

	// Filled in by the template, as far as the window has them.
	Ref<ProductPrice> mLabelPrice;
	Ref<Label> mLabelName;
	Ref<Label> mLabelDes;
	Ref<Label> mLabelDes2;
	Ref<GiftGoods> mGoods;
	Ref<Object> mTimeObj;
	Ref<Label> mLabelTime;
	Ref<Object> mOnceObj; // shown when the product can be bought only once, unless the offer has a countdown
	Ref<Object> mFrom;    // what was bought flies from there

	std::string mStoreID;

private:
	static bool IsForSale(const std::string &strStoreID);
	void ShowTime(int left);
	void HandleBuyProductFinishEvent(const EventArgs_Buy_Product_Finish &bought);

	DESCRIBED(OfferScript, FenroUI)
};
