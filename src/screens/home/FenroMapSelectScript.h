#pragma once

#include "windows/FenroUI.h"

#include <string>

class Grid;
class Label;
class UITextureInfo;

// A cell for one of the player's maps: its picture, whether something waits there, and a button that leads there or the
// time until it opens.
class FenroMapSelectItemScript : public Component {
public:
	struct FenroMapSelectItemData {
		int mLabelText = 0;
		std::string strTextureInfo;
		bool isRed = false;
		bool isHere = false;
		bool isOpen = true;   // whether there is a way already
		int activityType = 0; // 0: no festival
		int iLeftTime = 0;    // seconds until it opens
	};
	void SetDisplay(const FenroMapSelectItemData &data);

private:
	void CountDown(int left);
	void OnSelectClick();

	// Filled in by the template.
	Ref<Label> mLabelText;
	Ref<UITextureInfo> mTextureInfo;
	Ref<Object> mRedObj, mHereObj, mGoObj, mUpdateCountDownObj;
	Ref<Label> mLabelCountDownTime;

	FenroMapSelectItemData mData;

	DESCRIBED(FenroMapSelectItemScript, Component)
};

// The window in which the player chooses a map: home, the far island, or the festival while there is one.
class FenroMapSelectScript : public FenroUI {
public:
	static constexpr int ShipElement = 111600000; // leads to the island

	static void Open();
	static void Close() { UIRootCacheManager::Close<FenroMapSelectScript>(); }

	static void OnMainGoClick();
	static void OnInstanceGoClick();
	static void OnActivityMapGoClick(int activity);
	// Whether the player has found what leads to the island.
	static bool IsIslandOpen();

	// Whether something waits on a map while the player is on another one.
	static bool IsHomeCalling();
	static bool IsIslandCalling();
	static bool IsFestivalCalling();

protected:
	void OnCreated() override;

private:
	void SetDisplay();

	// Filled in by the template.
	Ref<Grid> mGrid;
	Ref<Object> mItem;

	DESCRIBED(FenroMapSelectScript, FenroUI)
};
