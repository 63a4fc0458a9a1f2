#pragma once

#include "board/ActorAI.h"
#include "board/EdgeScroll.h"
#include "core/QVMonoSignleton.h"

// Lets the player drag creatures, which move freely over the board, as BlockDragging does with blocks.
class CreatureHand : public QVMonoSignleton<CreatureHand> {
public:
	void PickUp(ActorAI &creature, Vec2 position);
	void MoveTo(Vec2 position) { mPosition = position; }
	void Drop();

protected:
	void OnLate() override;

private:
	void HoldUnderFinger();

	Ref<ActorAI> m_CurActorAI;
	Vec2 mPosition{0};
	EdgeScroll mEdge;

	DESCRIBED(CreatureHand, Component)
};
