#pragma once

#include "board/BoardMoment.h"
#include "core/QVMonoSignleton.h"
#include "engine/Math.h"
#include "garden/rules/Board.h"
#include "tutorial/enGuide.h"
#include "windows/HeldTasks.h"

#include <memory>
#include <optional>
#include <vector>

class PlayerMap;
class TileMapEditorManager;
struct EventArgs_UIPropertyRefresh;

namespace GSProto {
struct SCMessage;
}

// Leads a new player through the game, one tutorial after the other. Which tutorial is due follows from the board, the
// tasks and the level each time anew, so nothing else is kept; what a tutorial does is a table (GuideSteps.h).
//
// Nobody has to follow. Whatever a tutorial forbids while it shows something is allowed again after a while, and at its
// end in any case. No tutorial begins, or moves the view, while the player is busy. Once he has followed a step, he
// tries by himself: it is shown again only when he asks, or has done nothing for a while.
class GuideManager : public QVMonoSignleton<GuideManager> {
public:
	// Begins the tutorial that is due, and ends one that no longer is. Waits while a window is open or people talk.
	void CheckGuide();
	int mCurrentGuide = enGuide_GuideMax;
	// To be called when a main task is done. The arrows of its tutorial disappear at once.
	void EndArrowsOfTask();

	// To be called when the player has done what a step of a tutorial asks for. Begins the next step, if this is the
	// current one.
	static bool GuideStepFinish(int guide, int iStep);
	// Goes on with another step of a tutorial, at once or in the next frame; step 0 is the following one. Does nothing,
	// and returns false, while another tutorial runs.
	static bool GuideJumpStep(int guide, int iStep, bool nextFrameExecute = false);
	bool isCheckCombineBlockGuide = false; // whether the step waits for a combine
	// Whether the tutorial leads the player just now, and uses the overlay for that (see UsesOverlay).
	bool ShowsMoreThanArrows() const;
	// Whether another tutorial will begin when the player has rested for a few seconds; the view then need not zoom out
	// before. False when the last tutorial has opened much new land, as the player is to see all of it first, and when
	// he has played on for a while since.
	bool IsNextNear() const;
	// Interrupts the tutorial, because the player asks to be shown something else. It goes on once he has done nothing
	// for a while. Returns false while somebody talks.
	bool StepAside();

	// Called by the actions of the steps (GuideActions).
	void DoStep();
	void StepLater(int step, float seconds); // step 0: the following one
	bool ReMoveGuideClient(int type, bool isCheck);
	// Called before something is shown. Returns true when the player has just done the same himself: then the step is
	// repeated once he has rested.
	bool WaitForRest();
	// Called before the view moves elsewhere. Returns true while the player is busy: then the step is repeated as soon
	// as he is not.
	bool WaitWhileBusy();
	void RememberShown(PieceId piece) { mShownPiece = piece; }
	bool ShowsPanel() const; // whether the block that was tapped last shows its panel
	void HandleRoleDialogFinish(int guide);

	// To be called when another player signs in.
	void Clear();
	void Initlize() { Clear(); }

protected:
	void OnCreated() override;
	void OnDestroyed() override;
	void OnFrame() override;

private:
	void OnRecvPackage(const GSProto::SCMessage &message);
	void HandleMoment(BoardMoment moment);
	// Called when the player has dropped something. A tutorial that waits for a combine goes on, or shows it again.
	void CheckCombineBlockGuide();
	void HandleClickBlockEvent(const Ref<Object> &block);
	void HandleNewElementEvent(int element);
	void HandleUIPropertyEvent(const EventArgs_UIPropertyRefresh &change);
	void HandleAchievementFinishEvent(int task);
	void HandleAchievementCreateEvent();

	int DueGuide() const;
	bool IsFinished(int guide) const;
	bool IsLeading() const;
	bool IsIntroductionDue() const;
	float SecondsToRest(float wanted) const;
	void RepeatAfterRest();
	void GoOnAfterRest();
	void LookAgain();
	bool IsBusy() const;
	void GoOnWhenFree();
	void Begin(int guide);
	void Stop();
	void EndWithItsScene();
	void FreeHands();
	void ShowHomeScreen();

	std::vector<int> mFinishGuideList;               // the tutorials that have ended in this run of the program
	int mGuideStep = -1;                             // the last step that has begun
	std::optional<Ref<TileMapEditorManager>> mScene; // the board on which a tutorial runs
	bool isNextFrameExecute = false;
	bool mIsCheckWanted = false; // whether to call CheckGuide when board and counters are known
	bool mHasOverlay = false;    // whether the step shows something on the overlay
	Vec2 mScreen{0};             // the size of the screen when the step began
	Ref<Object> mCurrentSelectBlock;
	PieceId mShownPiece = 0; // the piece that the shown hand carries
	bool mHasFollowed = false, mLetsHimTry = false;
	bool mHasLookedAgain = false;         // whether LookAgain has done its work since the last touch
	std::pair<int, int> mShownAgain;      // the last tutorial and step for which it has moved the view
	float mSinceReading = 0;              // seconds since the last tutorial, window or talk has ended
	std::optional<HeldTasks> mHeldOffers; // holds back offers while the tutorial leads the player
	std::weak_ptr<PlayerMap> mMap;        // the map on which the step shows something

	DESCRIBED(GuideManager, Component)
};
