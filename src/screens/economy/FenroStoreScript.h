#pragma once

#include "screens/economy/FenroStoreData.h"
#include "windows/FenroUI.h"

#include <vector>

class FenroStoreItemScript;
class Grid;
class Label;
struct EventArgs_Buy_Product_Finish;
struct FenroStoreData;

enum FenroStoreType { FenroStoreType_Energy, FenroStoreType_Diamond };

// The store: energy on its first page, diamonds for real money on its second.
class FenroStoreScript : public FenroUI {
public:
	static void Open(int type);
	static void Close() { UIRootCacheManager::Close<FenroStoreScript>(); }
	// Hides the finger that points to the free energy until the player has taken it.
	static void HideFinger();

	// Returns how much gold a point of energy costs now. The price rises with what was bought today.
	static int GetCurrencyGold2EnergyUnit(bool isMain);
	static void SetGold2EnergyNum(int iAddNum, bool isMain);

	// Does nothing while the reward for a video is on its way.
	void CloseUI() override;

protected:
	void OnCreated() override;

private:
	void Show();
	void SetDisplay();
	void SetDisplayDiamond();
	void ShowRows(const std::vector<FenroStoreData> &rows);
	std::vector<Ref<FenroStoreItemScript>> Rows() const;
	void PointTo(const Ref<Object> &button);
	void AddEnergy();
	void CountDay(int left);
	void HandleAssetsEvent();
	void HandleBuyFinishEvent(const FenroStoreData &bought);
	void HandleAdWatchedEvent();
	void HandleAdCloseEvent();
	void HandleBuyProductFinishEvent(const EventArgs_Buy_Product_Finish &bought);

	// Filled in by the template.
	Ref<Object> mItem;
	Ref<Grid> mGrid;
	Ref<Label> mLabelDes;
	Ref<Label> mLabelTitle;
	Ref<Object> mGuideObj;

	int mType = FenroStoreType_Energy;
	bool mHasFilm = false; // whether a video is on offer
	bool isAdGetEnergy = false;
	bool isWaitingReward = false;

	DESCRIBED(FenroStoreScript, FenroUI)
};
