#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Object.h"

class ActorAI;
class BlockDragging;
struct Gesture;

// What EVENT_MAP_DOUBLE_CLICK_BLOCK carries: the block to which the player calls a worker.
struct EventArgs_DoubleClickBlock {
	Ref<Object> block;
	int iBlockId;
	int tx, ty;
};

// Handles the player's touches on the board: they select blocks, tap them, call workers, and pick blocks up
// (BlockDragging). A tapped block decides itself what it does, as a listener of EVENT_MAP_CLICK_BLOCK. Creatures can be
// tapped and carried, too (CreatureHand). A swipe that begins on none of these moves the view (CameraHandler).
class BoardTouch : public QVMonoSignleton<BoardTouch> {
public:
	// Switch touches off and on: all of them, only taps, or only what happens as soon as a finger comes down, before it
	// is known whether it taps.
	void SetTapwellAction(bool isOn);
	void SetTapwellClickAction(bool isOn) { mIsTapOn = isOn; }
	void SetTapwellStartAction(bool isOn) { mIsStartOn = isOn; }
	// Whether the last touch came too late: the view had just moved, and something else lay under the finger.
	bool IsTooLate() const { return mIsTooLate; }

	// Returns the selected block, or null.
	Ref<Object> SelectedBlock() const;
	void ExitSelectBlockState();
	// Does what a tap on the selected block does.
	void UseCurentBlock();
	// Removes the selected block or, if there is none, the creature that was touched last.
	void RemoveCurrentSelectedBlock();

protected:
	void OnCreated() override;
	void OnStart() override;

private:
	void HandleGuestState(bool isGuest) { SetTapwellAction(!isGuest); }
	void OnTouchStart(const Gesture &gesture);
	void OnClick(const Gesture &gesture);
	void Tap(const Gesture &gesture);
	void OnDoubleClick(const Gesture &gesture);
	void OnDragStart(const Gesture &gesture);
	void OnDrag(const Gesture &gesture);
	void OnDragEnd(const Gesture &gesture);
	void OnTouchOverUI(const Gesture &) { LetGo(); }
	void HandleWindows();
	void OnBack(bool &hasClosed);

	// Returns the component that carries blocks, or null until there is a board.
	Ref<BlockDragging> Hand() const;
	void LetGo(bool isByPlayer = false);

	Ref<ActorAI> mTouched;    // the creature on which the last finger came down; it may have walked on since
	bool mIsOnWidget = false; // whether the finger came down on a bubble or a panel
	bool mIsTooLate = false;
	bool mIsOn = true;
	bool mIsTapOn = true;
	bool mIsStartOn = true;

	DESCRIBED(BoardTouch, Component)
};
