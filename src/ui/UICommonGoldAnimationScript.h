#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/Math.h"
#include "windows/HeldTasks.h"

#include <optional>
#include <string>
#include <vector>

// What the flying icons show.
enum enTypeCommonGoldAnimation {
	enTypeCommonGoldAnimation_Gold,
	enTypeCommonGoldAnimation_Diamond,
	enTypeCommonGoldAnimation_Chip,
	enTypeCommonGoldAnimation_Winpoint,
	enTypeCommonGoldAnimation_FristWinpoint,
	enTypeCommonGoldAnimation_Stone,
	enTypeCommonGoldAnimation_Wood,
	enTypeCommonGoldAnimation_Activity,
	enTypeCommonGoldAnimation_Item,
	enTypeCommonGoldAnimation_Element,
};

// Something that the player has gained, on its way to where it is counted.
struct GoldFlight {
	enTypeCommonGoldAnimation enType = enTypeCommonGoldAnimation_Gold;
	int iGoldNum = 0;
	Vec3 start{0}; // in the world of the screens
	Vec3 target{0};
	// Called for each icon that has landed, which carries its UICommonGoldAnimationItemScript.
	Handler<Object &> oneGoldFinish;
	std::string strItemArt; // the name of the picture, for items
	int iElementID = 0;
	Ref<Object> tra;       // the counter's object
	Handler<> finishEvent; // called when the icons of all flights have landed; the next flight replaces it
};

// One icon, with its share of the amount.
class UICommonGoldAnimationItemScript : public Component {
public:
	Ref<Object> mTargetTra;
	int iOnceChangeValue = 0;
	Handler<Object &> oneGoldFinish;
	bool mIsFinish = false;

	DESCRIBED(UICommonGoldAnimationItemScript, Component)
};

// The window with the icons in the air. It closes once the last one has landed.
class UICommonGoldAnimationScript : public Component {
public:
	void Open(const GoldFlight &flight);
	void OnCloseClick();
	// Makes an icon spring out from a place in this window to somewhere around it; the higher its index, the later.
	static void Animation1Play(Object &icon, int index, Vec3 start, float fMinR = 50, float fMaxR = 150);

private:
	void SetPicture(Object &icon, const GoldFlight &flight) const;
	void GoldAnimationFinish(Object &icon);

	Ref<Object> mPrefabObj; // one icon, filled in by the template
	std::vector<Ref<Object>> mGoldGameObjList;
	Handler<> mOnCommonGoldFinish;
	std::optional<HeldTasks> mUntilAllLanded;

	DESCRIBED(UICommonGoldAnimationScript, Component)
};
