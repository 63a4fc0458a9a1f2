#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <utility>

class Label;
class Sprite;

// One counter of the bar at the top: its picture, how much the player has, and perhaps a plus that leads to more. While
// icons fly to it, it counts up share by share, but never beyond what the player really has.
class TuvoCurrencyPropertyItemScript : public Component {
public:
	// Shows the counter of this row of the table "Item".
	void SetDisplay(int itemID);
	void UpdateData();
	// Adds the share of an icon that has landed here.
	void AddVlaue(int share);

	int ItemID() const { return mItemID; }
	int ShownCount() const { return mCount; }
	Vec3 IconPos() const;

	// Shows or hides the finger that points at this counter.
	void OnFingerState(bool isShown);

protected:
	void OnFrame() override;

private:
	// Whether the store's lucky wheel can be turned for energy now: on the home map, from level 5 on.
	static bool IsEnergyFree();
	int Max() const; // 0 for what has no limit
	void ShowCount(bool isZeroRed);
	void SetClick(bool isEnabled);
	bool HasMore() const;
	void CheckFinger();
	void ShowWorkers();
	void ShowTime();
	void ShowRed();
	void PlayEffect(const char *effect, Vec3 place);
	void OnBtnClick();

	Ref<Sprite> mIcon;
	Ref<Label> mLable;
	Ref<Label> mLabelTime;
	Ref<Object> mTimeObj;
	Ref<Object> mAddObj;
	Ref<Object> mRedObj;
	Ref<Object> mGuideObj;
	int mItemID = 0;
	int mCount = 0;
	int mShownTime = -1; // seconds
	int mShownMax = 0;
	std::pair<int, int> mShownWorkers; // free, all
	Ref<Object> mEffectSystem;

	DESCRIBED(TuvoCurrencyPropertyItemScript, Component)
};
