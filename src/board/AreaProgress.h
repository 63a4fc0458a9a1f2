#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"

#include <vector>

class WorldSprite;
class WorldText;
struct EventArgs_UIPropertyRefresh;

enum eAreaProgressState { eAPS_Cloud, eAPS_Mist };

// The marker over land that is not open yet. Over clouds it says what is still needed: a level, and elements that must
// have been found. Over mist it counts the magic sticks, and has a button once there are enough.
class AreaProgress : public Component {
public:
	void SetState(eAreaProgressState state, int unlockRequireLV, const std::vector<int> &unlockRequireBlockIds,
		int unlockRequireMagicStick, int blockId);

	// The player opens this area.
	Handler<int> onOpen;

	// Whether one of the signs of what is still needed stands over a place of the ground.
	bool IsOver(Vec3 place) const;
	// Null while there are too few sticks.
	Ref<Object> OpenButton() const;
	void ClickFinish();

protected:
	void OnCreated() override;

private:
	void HandleCounterEvent(const EventArgs_UIPropertyRefresh &change);
	void Draw();
	bool IsSecret() const;
	void SetCloud();
	void SetMist();
	void RequstUnlockBlock();

	// Filled in by the template. The first lock is for the level, the others for one element each; every one of them
	// has a "lock" and an "unlock" below it, the elements a "Texture".
	std::vector<Ref<Object>> mLockObj;
	Ref<WorldText> mText; // the level
	Ref<Object> mProgressObj;
	Ref<WorldText> mTextProgressCur;
	Ref<WorldSprite> mSliderCur; // in the template as wide as with enough sticks
	Ref<Object> mButton;
	Ref<WorldText> mBtnText; // the price
	float mSliderWidth = 0;

	eAreaProgressState m_State = eAPS_Cloud;
	int m_UnlockRequirePlayerLV = 0;
	std::vector<int> m_UnlockRequireBlockIds;
	int m_UnlockRequireMagicStick = 0;
	int m_CloudLayerBlockId = 0;

	DESCRIBED(AreaProgress, Component)
};
