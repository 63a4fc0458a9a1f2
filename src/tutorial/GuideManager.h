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
	// Begins the tutorial that is due, and ends one that no longer is, as soon as all windows that announce what comes
	// have been seen.
	void CheckGuide();
	int mCurrentGuide = enGuide_GuideMax;
	// A main task is done: the arrows over what is left of its kind go at once.
	void EndArrowsOfTask();

	// Neither of these does anything while another tutorial runs. The player has done what a step asks for:
	static bool GuideStepFinish(int guide, int iStep);
	// The tutorial goes on with this step, at once or in the next frame:
	static bool GuideJumpStep(int guide, int iStep, bool nextFrameExecute = false);
	bool isCheckCombineBlockGuide = false; // the step waits for a combine
	// Whether the tutorial leads the player just now, with a hand, a text or a face.
	bool ShowsMoreThanArrows() const;
	// Whether another tutorial begins as soon as the player has rested for a few seconds, so that the view need not
	// draw back before. Not when the last one has opened much new land: the player sees all of that first.
	bool IsNextNear() const;
	// The player asks to be shown something else. The tutorial goes on once he has done nothing for a while. False
	// while somebody talks.
	bool StepAside();

	// For the steps.
	void DoStep();
	void StepLater(int step, float seconds); // step 0: the following one
	bool ReMoveGuideClient(int type, bool isCheck);
	// Called before something is shown. True when the player has just done it himself: then the step is repeated once
	// he has rested.
	bool WaitForRest();
	// Repeats the step when the player has rested, unless the tutorial goes on before that. With `goal`, only if that
	// block is not in view then.
	void RepeatAfterRest(const Ref<Object> &goal = nullptr);
	// Called before the view moves elsewhere. True while the player is busy: then the step is repeated as soon as he is
	// not.
	bool WaitWhileBusy();
	void RememberShown(PieceId piece) { mShownPiece = piece; }
	bool ShowsPanel() const; // the block that was tapped last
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
	// A tutorial about combining may have waited for a drop.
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
	void GoOnAfterRest();
	bool IsBusy() const;
	void GoOnWhenFree();
	void Begin(int guide);
	void Stop();
	void EndWithItsScene();
	void FreeHands();
	void ShowHomeScreen();

	std::vector<int> mFinishGuideList;               // in this run of the program
	int mGuideStep = -1;                             // the last one that has run
	std::optional<Ref<TileMapEditorManager>> mScene; // where a tutorial runs
	bool isNextFrameExecute = false;
	bool mIsCheckWanted = false; // as soon as the board and the counters are known
	bool mHasOverlay = false;    // the step shows something there
	Vec2 mScreen{0};             // its size when the step began
	Ref<Object> mCurrentSelectBlock;
	PieceId mShownPiece = 0; // what the shown hand carries
	Ref<Object> mGoal;       // the one given to RepeatAfterRest
	bool mHasFollowed = false, mLetsHimTry = false;
	std::optional<HeldTasks> mHeldOffers; // while the tutorial leads
	std::weak_ptr<PlayerMap> mMap;        // on which the step shows something

	DESCRIBED(GuideManager, Component)
};
