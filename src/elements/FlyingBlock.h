#pragma once

#include "board/ActorAI.h"
#include "garden/CreatureType.h"

// A block on its way through the air to another one that takes it in. It keeps its place on the board until it lands,
// unseen and out of reach, so that nothing is lost whatever comes in between.
class FlyingBlock : public ActorAI {
public:
	// Makes a block fly to another one. Returns false, and leaves the block where it is, when it has no picture that
	// could fly.
	static bool CreateFlyBlock(Object &block, Object &target, float seconds);

	// Called by the behaviour tree.
	bool FindFlyTarget();
	// Gives the element to the block on which it lands: the target, unless that has moved or gone meanwhile. If nothing
	// there takes the element in, puts it back onto the board.
	void ReachTagertHandle();
	void Disappear() override;

protected:
	static bool Create(eAIType kind, int element, Object &block, Object &target, float seconds);
	// Takes the block off the board. Its element is now only in the air.
	void LeaveBoard();
	// Puts the element back onto the board, around the place that it has reached.
	void PutBack();

	Ref<Object> m_OriginalBlock;
	Ref<Object> m_ActionTarget;
	float m_Duration = 0; // seconds of the flight

	DESCRIBED(FlyingBlock, ActorAI)
};
