#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Object.h"

class ActorAI;
class BlockDragging;
struct Gesture;

// What EVENT_MAP_DOUBLE_CLICK_BLOCK carries: a worker is wanted here.
struct EventArgs_DoubleClickBlock {
	Ref<Object> block;
	int iBlockId;
	int tx, ty;
};

// The player's fingers on the board: they select blocks, tap them, call workers, and pick blocks up (BlockDragging). A
// tapped block decides itself what it does: it hears EVENT_MAP_CLICK_BLOCK. Creatures are tapped and carried as well
// (CreatureHand), and swipes on nothing move the view (CameraHandler).
class BoardTouch : public QVMonoSignleton<BoardTouch> {
public:
	// Guides switch touches off and on: all of them, only the taps, or only what a finger does as it comes down, before
	// it is known whether it taps.
	void SetTapwellAction(bool isOn);
	void SetTapwellClickAction(bool isOn) { mIsTapOn = isOn; }
	void SetTapwellStartAction(bool isOn) { mIsStartOn = isOn; }
	// The last touch was meant for something that had just moved away from under the finger.
	bool IsTooLate() const { return mIsTooLate; }

	// Null while nothing is selected.
	Ref<Object> SelectedBlock() const;
	void ExitSelectBlockState();
	// As if the player tapped what is selected.
	void UseCurentBlock();
	// Sells what is selected, or else the creature that was touched last.
	void RemoveCurrentSelectedBlock();

protected:
	void OnCreated() override;
	void OnStart() override;

private:
	void HandleGuestState(bool isGuest) { SetTapwellAction(!isGuest); }
	void OnTouchStart(const Gesture &gesture);
	void OnClick(const Gesture &gesture);
	void OnDoubleClick(const Gesture &gesture);
	void OnDragStart(const Gesture &gesture);
	void OnDrag(const Gesture &gesture);
	void OnDragEnd(const Gesture &gesture);
	void OnTouchOverUI(const Gesture &) { LetGo(); }
	void OnBack(bool &hasClosed);

	// Null until there is a board.
	Ref<BlockDragging> Hand() const;
	void LetGo(bool isByPlayer = false);

	Ref<ActorAI> mTouched;    // the creature on which the last finger came down; it may have walked on since
	bool mIsOnWidget = false; // the finger came down on a bubble or a panel, which may be gone when it lifts
	bool mIsTooLate = false;
	bool mIsOn = true;
	bool mIsTapOn = true;
	bool mIsStartOn = true;

	DESCRIBED(BoardTouch, Component)
};
