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

	// Called with the area's number when the player presses the button that opens the area.
	Handler<int> onOpen;

	// Whether the marker covers this place of the ground, or nearly does.
	bool IsOver(Vec3 place) const;
	// Returns the button that opens the area, or null while the player has too few magic sticks.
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

	// The fields down to mBtnText are filled in by the template. The first object of mLockObj is the sign for the
	// level, and the others are the signs for the elements. Each has the children "lock" and "unlock"; the sign for an
	// element also has "Texture".
	std::vector<Ref<Object>> mLockObj;
	Ref<WorldText> mText; // the level
	Ref<Object> mProgressObj;
	Ref<WorldText> mTextProgressCur;
	Ref<WorldSprite> mSliderCur; // the bar; at full width in the template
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
