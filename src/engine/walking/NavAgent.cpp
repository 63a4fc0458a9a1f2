#include "engine/walking/NavAgent.h"

#include "engine/Object.h"
#include "engine/walking/NavWorld.h"

DESCRIBE(NavAgent, speed, acceleration, radius)
DESCRIBE(NavObstacle, radius)

void NavAgent::SetDestination(Vec3 place)
{
	mDestination = place;
	hasDestination = true;
	isAsked = false;
	mRemaining = std::numeric_limits<float>::infinity();
}

void NavAgent::Stop()
{
	SetDestination(GetObject().Position());
}

void NavAgent::OnEnabled()
{
	mWorld = NavWorld::Join();
	mWorld->Add(*this);
}

void NavAgent::OnDisabled()
{
	mWorld->Remove(*this);
	mWorld = nullptr;
	hasDestination = false;
}

void NavAgent::OnAnimate()
{
	mWorld->Pass();
}
