#pragma once

#include "board/ActorAI.h"
#include "garden/CreatureType.h"

// A block on its way through the air to another one that takes it in. It keeps its place on the board until it lands,
// unseen and out of reach, so that nothing is lost whatever comes in between.
class FlyingBlock : public ActorAI {
public:
	// False, and the block stays, when there is nothing to be seen of it.
	static bool CreateFlyBlock(Object &block, Object &target, float seconds);

	// For its tree.
	bool FindFlyTarget();
	// What does not want it gets it as a neighbour.
	void ReachTagertHandle();
	void Disappear() override;

protected:
	static bool Create(eAIType kind, int element, Object &block, Object &target, float seconds);
	// The block leaves the board, which has its element in the air.
	void LeaveBoard();
	// Around the place that it has reached, out of what stands there.
	void PutBack();

	Ref<Object> m_OriginalBlock;
	Ref<Object> m_ActionTarget;
	float m_Duration = 0; // of the flight

	DESCRIBED(FlyingBlock, ActorAI)
};
