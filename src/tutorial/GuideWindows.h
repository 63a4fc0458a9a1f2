#pragma once

#include "engine/Handler.h"
#include "engine/Math.h"
#include "tutorial/RoleDialogScript.h"
#include "windows/UIWindowSgl.h"

class Animator;
struct EventArgs_RoomInfo;

// Windows of older tutorials. Only `fenro --lobby` opens them.

// A finger that waits until it is touched.
class GuidPanelScript : public Component {
public:
	// Shows the finger at a point of the screen, in pixels. `callback` is called when the player touches it.
	void SetDisplay(Vec3 pixel, const Handler<> &callback);
	Vec3 GetObjPosition(Vec3 pixel) const;
	void OnFinger();
	void Close();

private:
	Multicast<> onGuidCallBack;
	Ref<Object> mGuidObj; // the finger

	DESCRIBED(GuidPanelScript, Component)
};
class GuidPanelSgl : public UIWindowSgl<GuidPanelSgl, GuidPanelScript> {
public:
	static void Open(Vec3 pixel, const Handler<> &callback);

	DESCRIBED(GuidPanelSgl, WindowOpener)
};

// What a commander learns first: three parts that come one after the other.
class GuideTrainScript : public Component {
public:
	void OnCloseClick();
	void OnSkipClick() { OnCloseClick(); }
	// To be called when a room for a battle was created. Starts the battle if the room belongs to the tutorial.
	void HandleCreateRoomEvent(const EventArgs_RoomInfo &room);

protected:
	void OnCreated() override;
	void OnStart() override { Play(); }

private:
	void Play();
	void HandleRefreshEvent();
	void HandleNameEvent();

	Ref<Animator> mAnimator;
	Ref<Object> mTopTra;
	Ref<Object> mContentTra;
	Ref<Object> mBottomTra;

	DESCRIBED(GuideTrainScript, Component)
};
class GuideTrainSgl : public UIWindowSgl<GuideTrainSgl, GuideTrainScript> {
	DESCRIBED(GuideTrainSgl, WindowOpener)
};

// A talk in a window of its own, which closes when the talk ends.
class RoleDialogSgl : public UIWindowSgl<RoleDialogSgl, RoleDialogScript> {
	DESCRIBED(RoleDialogSgl, WindowOpener)
};
