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
// Fingers that point at the board or the home screen, and the tips, are hidden while a window is open. Those on the
// board follow the land when the view moves.
class GuidePanelScript : public Component {
public:
	void PlayMask();
	void EndMask();
	// What a hand points at. So that it does not cover this, the tip of the hand lies exactly at a place, beside the
	// middle of a button, or on the lower third of an element.
	enum Target { AtPlace, AtButton, AtThing };
	// Show a finger at a place of the screens. Fingers 2 and 4 fly in from afar. Finger 4 points at a button of the
	// home screen, for some time.
	void PlayFingerClick(Vec3 position, Target target = AtButton) { ShowFinger("Finger", position, target); }
	void PlayFingerClick2(Vec3 position, Target target = AtButton) { ShowFinger("Finger2", position, target); }
	void PlayFingerClick3(Vec3 position, Target target = AtButton) { ShowFinger("Finger3", position, target); }
	void PlayFingerClick4(const Ref<Object> &door, float fTime);
	void EndFingerAtDoor();
	void HiddenGuideClick();
	// HoldOnLand keeps the finger that is shown now over the same place of the board when the view moves. Both
	// functions hide the finger while a window is open.
	void HoldOnLand();
	void RestUnderWindows();
	// Shows a hand that carries an element from one place of the board to another, again and again.
	void PlayFingerClick10(int element, Vec3 from, Vec3 to);
	// Shows a finger that taps something on the board.
	void PlayFingerOnBoard(Vec3 place, Target target = AtThing);
	void EndHand(); // hides the hand, or the finger on the board, if it is still shown
	// Notes that the hand or the finger answers a question of the player, until anything else is shown.
	void NoteAnswer() { mIsAnswer = true; }
	bool ShowsAnswer() const { return mIsAnswer; }
	// Whether both places of the board are seen between the counters and buttons of the home screen.
	static bool IsInView(Vec3 from, Vec3 to);
	// Moves the view, if needed, so that the player sees where on the board the hand or the finger points. Returns
	// whether that was needed.
	bool LookAtHand();

	void ShowTips(const std::string &text);
	void HiddenTips();
	// Shows a small notice with the first line of a talk, or with a text and a picture.
	void PlaySampleTip(Vec3 position, int dialogId);
	void PlaySampleTip(Vec3 position, const std::string &text, const std::string &picture);
	void OnClearSampleTip();
	void OnClearCurrentGuideObj();

	bool IsTalking() const;
	bool HasTalked() const; // whether the last thing shown was a talk that has ended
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
	Vec3 mPointedAt{0};        // the place of the screens at which the finger points
	std::optional<Vec3> mLand; // the place of the board at which it points, if it does
	Ref<Object> mDoor;         // the button of the home screen at which it points
	struct Drag {
		Vec3 from, to;
	};
	std::optional<Drag> mDrag; // the way of the hand over the board
	bool mIsAnswer = false;

	DESCRIBED(GuidePanelScript, Component)
};

class GuidePanelSgl : public UIWindowSgl<GuidePanelSgl, GuidePanelScript> {
public:
	// Makes people talk, by a row of the table "GuideDialog", and then calls the handler. What a tutorial had shown
	// before comes back after that.
	static void PlayRoleDialog(int iDialogID, const Handler<> &finishEvent);
	static bool IsTalking();
	// Whether somebody may begin to talk: nobody else talks, no window is open, and the player is not about to do
	// something. He may still be reading the panel over a block.
	static bool MayTalk();
	// Opens the overlay for a talk. The last talk is ended first, as its handler may show a hand, or close the overlay.
	static Ref<GuidePanelScript> OpenForTalk();
	// Removes what the overlay points at, because that is no longer right.
	static void ClearCurrentGuideObj();

	DESCRIBED(GuidePanelSgl, WindowOpener)
};
