#include "elements/ActorAI.h"

#include "engine/Object.h"

DESCRIBE(ActorAI, IsClicked, IsOnDrag, SyncDragPosition)

void ActorAI::RestartAI()
{
	m_pauseAI = false;
	ResetTree();
}

// All of them float above the elements, and what is nearer to the player covers the rest.
void ActorAI::OnFrame()
{
	Act();
	Vec3 place = GetObject().LocalPosition();
	place.y = 3.5f - 0.001f * place.z;
	GetObject().SetLocalPosition(place);
}
