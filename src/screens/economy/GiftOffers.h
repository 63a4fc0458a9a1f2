#pragma once

#include "screens/economy/OfferScript.h"

#include <vector>

class Sprite;
class UITextureInfo;

// The windows that offer gift packs. ShopFactory decides which packs; their windows wait until the player
// has played for a while (WindowTurn::AfterPlay).

// The window for a pack with its picture and things, or for a piece of land.
class FenroBuyLandScript : public OfferScript {
public:
	static void OpenTask(const std::string &strStoreID, int iCountdown);
	static void OpenByStoreID(const std::string &strStoreID, int iCountdown);
	// Opens the window for land; `iShopID` is mValue of its row.
	static void Open(int iShopID, int iCountdown);

private:
	void Show(const QVGame::StoreItem &row) override;

	// Filled in by the template.
	Ref<UITextureInfo> mTextureTitle;
	Ref<UITextureInfo> mTextureInfoRole; // who offers it
	Ref<UITextureInfo> mTextureBg;
	Ref<Sprite> mSpriteIcon1; // a piece of land
	Ref<Sprite> mSpriteIcon2; // who lives on that land

	DESCRIBED(FenroBuyLandScript, OfferScript)
};

// An offer for a limited time, mostly for new players.
class FenroBuyNewPlayerGiftScript : public OfferScript {
public:
	static void OpenTask(const std::string &strStoreID, int iCountdown);
	static void Open(const std::string &strStoreID, int iCountdown);

	DESCRIBED(FenroBuyNewPlayerGiftScript, OfferScript)
};

// A pack with a pet.
class FenroBuyAnimalGiftScript : public OfferScript {
public:
	static void OpenTask(const std::string &strStoreID, int iCountdown);
	static void Open(const std::string &strStoreID, int iCountdown);

private:
	void Show(const QVGame::StoreItem &row) override;

	std::vector<Ref<UITextureInfo>> mTextureAnimals; // filled in by the template: three young ones, and a large one

	DESCRIBED(FenroBuyAnimalGiftScript, OfferScript)
};

// Magic sticks and two things more.
class FenroBuyMagicStickGiftScript : public OfferScript {
public:
	static void OpenTask(const std::string &strStoreID);
	static void Open(const std::string &strStoreID);

	DESCRIBED(FenroBuyMagicStickGiftScript, OfferScript)
};
