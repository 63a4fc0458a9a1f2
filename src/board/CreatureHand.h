#pragma once

#include "board/ActorAI.h"
#include "board/EdgeScroll.h"
#include "core/QVMonoSignleton.h"

// The player's hand on whatever moves freely over the board, as BlockDragging is on its blocks.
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
