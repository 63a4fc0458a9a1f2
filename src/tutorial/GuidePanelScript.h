#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/Math.h"
#include "windows/UIWindowSgl.h"

#include <optional>
#include <string>

class RoleDialogScript;
class UITextureInfo;

// What the tutorials and the stories put over the screens: a finger that taps, a hand that drags, people who talk, and
// a mask that lets nobody touch anything while the view moves. There is one of these at a time. Beside it stand a line
// of tips and a small notice with a picture.
//
// What is about the board or the home screen rests while a window is open, and so do the tips; the former follows the
// land when the view moves.
class GuidePanelScript : public Component {
public:
	void PlayMask();
	void EndMask();
	// What a hand points at. It covers nothing: its tip lies just there, beside the middle of a button, or on the lower
	// third of a thing on the board.
	enum Target { AtPlace, AtButton, AtThing };
	// At a place of the screens. Number 2 and 4 come from afar; the last one stays for a time only, on the home screen.
	void PlayFingerClick(Vec3 position, Target target = AtButton) { ShowFinger("Finger", position, target); }
	void PlayFingerClick2(Vec3 position, Target target = AtButton) { ShowFinger("Finger2", position, target); }
	void PlayFingerClick3(Vec3 position, Target target = AtButton) { ShowFinger("Finger3", position, target); }
	void PlayFingerClick4(const Ref<Object> &door, float fTime);
	void EndFingerAtDoor();
	void HiddenGuideClick();
	// The finger shown now points at the land that lies below it, or at the home screen.
	void HoldOnLand();
	void RestUnderWindows();
	// A hand that carries an element from one place of the board to another, again and again.
	void PlayFingerClick10(int element, Vec3 from, Vec3 to);
	// A finger that taps something on the board.
	void PlayFingerOnBoard(Vec3 place, Target target = AtThing);
	void EndHand(); // either of them, unless something else is shown by now

	void ShowTips(const std::string &text);
	void HiddenTips();
	// With the first line of a talk, or a text and a picture.
	void PlaySampleTip(Vec3 position, int dialogId);
	void PlaySampleTip(Vec3 position, const std::string &text, const std::string &picture);
	void OnClearSampleTip();
	void OnClearCurrentGuideObj();

	bool IsTalking() const;
	bool HasTalked() const; // and nothing has been shown since
	void EndTalk();
	void PlayRoleDialog(int guide, int dialogId, const Handler<int> &finish, float fWaitTime = 0);
	void PlayRoleDialog(int guide, const std::string &text, const Handler<int> &finish, float fWaitTime = 0);

	void ClearInvake() { CancelAllCalls(); }
	void OnCloseClick();

protected:
	void OnLate() override;

private:
	void Show(std::string_view name, bool restsUnderWindows);
	void End(std::string_view name);
	void ShowFinger(std::string_view name, Vec3 position, Target target);
	void PlaceFinger(Vec3 position);
	Object &Pointer() const;
	void Finger13End();
	void Finger13Start();
	void PlaceDrag();
	static bool IsWindowOpen();

	Ref<RoleDialogScript> mRoleDialog; // filled in by the template
	Ref<Object> mCurrentGuideObj;
	bool mRestsUnderWindows = false;
	bool mHasTips = false, mHasSampleTip = false;
	Target mTarget = AtButton;
	Vec3 mPointedAt{0};        // by the finger, on the screens
	std::optional<Vec3> mLand; // the same on the board
	Ref<Object> mDoor;         // the same on the home screen
	struct Drag {
		Vec3 from, to;
	};
	std::optional<Drag> mDrag; // on the board

	DESCRIBED(GuidePanelScript, Component)
};

class GuidePanelSgl : public UIWindowSgl<GuidePanelSgl, GuidePanelScript> {
public:
	// People talk, a row of the table "GuideDialog", and then something goes on. What a tutorial has shown before comes
	// back after that.
	static void PlayRoleDialog(int iDialogID, const Handler<> &finishEvent);
	static bool IsTalking();
	// For a talk. Whoever waits for the end of the last one hears of it first: he may go on with a hand, or close this.
	static Ref<GuidePanelScript> OpenForTalk();
	// What the overlay points at is no longer right.
	static void ClearCurrentGuideObj();

	DESCRIBED(GuidePanelSgl, WindowOpener)
};
