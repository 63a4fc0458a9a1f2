#include "elements/ActorAI.h"

#include "engine/Object.h"

DESCRIBE(ActorAI, IsClicked, IsOnDrag, SyncDragPosition)

void ActorAI::RestartAI()
{
	m_pauseAI = false;
	ResetTree();
}

void ActorAI::SetPlace(Vec3 ground)
{
	GetObject().SetLocalPosition({ground.x, 3.5f - 0.001f * ground.z, ground.z});
}

void ActorAI::OnFrame()
{
	Act();
	SetPlace(GetObject().LocalPosition());
}
