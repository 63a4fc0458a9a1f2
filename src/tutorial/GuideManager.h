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
// Nobody has to follow. Whatever a tutorial forbids while it shows something is allowed again after a while, once the
// player has tried it in vain or has put something down, and at its end in any case. No tutorial begins, or moves the
// view, while the player is busy.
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
	// Whether the tutorial leads the player just now, and uses the overlay for that (see UsesOverlay).
	bool ShowsMoreThanArrows() const;
	// Whether the tutorial hides the screen over the board. Its windows do not open then.
	bool HidesMapScreen() const;
	// Whether the tutorial leads the player to the free chest in the market. Once he has bought something there, it
	// only waits until he opens the chest at home.
	bool LeadsToFreeChest() const;
	// Whether the view stays near after a tutorial, because another of the first ones is running or due, or because the
	// player does not pause.
	bool KeepsViewNear() const;
	// Interrupts the tutorial, because the player asks to be shown something else. It goes on when he has seen that.
	// Returns false while somebody talks.
	bool StepAside();
	// Takes away what the tutorial shows over the screens, because a note beside the board comes. A finger that the
	// player has asked for stays.
	void HideOverlay() const;

	// Called by the actions of the steps (GuideActions).
	void DoStep();
	void StepLater(int step, float seconds); // step 0: the following one
	bool ReMoveGuideClient(int type, bool isCheck);
	// Called before something is shown that the player has not asked for. Returns true while he is busy, or has not
	// rested for long enough to have the view moved, unless it stays: then the step is repeated later.
	bool WaitWhileBusy(bool viewStays);
	// The step waits for a combine, which a hand that carries this piece shows.
	void WaitForCombine(PieceId piece) { mShownPiece = piece; }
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
	void Begin(int guide);
	void Stop();
	void EndWithItsScene();
	void ShowHomeScreen();
	bool IsLeading() const;
	bool IsBusy() const;
	void GoOnWhenFree();
	void LookAgain();
	void FreeHands();

	std::vector<int> mFinishGuideList; // the tutorials that have ended in this run of the program
	int mGuideStep = -1;               // the last step that has begun; -1 on arrival, until one begins or he plays
	Ref<TileMapEditorManager> mScene;  // the board on which the tutorial runs
	std::weak_ptr<PlayerMap> mMap;     // the map on which the step shows something
	Vec2 mScreen{0};                   // the size of the screen when the step began
	PieceId mShownPiece = 0;           // the piece that the hand carries while the step waits for a combine
	Ref<Object> mCurrentSelectBlock;
	std::optional<HeldTasks> mHeldOffers; // holds back offers while the tutorial leads the player

	DESCRIBED(GuideManager, Component)
};
