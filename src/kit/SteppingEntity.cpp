#include "kit/SteppingEntity.h"

#include "engine/Object.h"
#include "engine/Random.h"

#include <algorithm>

DESCRIBE(SteppingEntity, timeToMoveSingleTile, idleTime)
DESCRIBE(PatrollingEntity, patrolAxis, initialDirection, randomiseInitialDirection)
DESCRIBE(OCDPatrollingEntity)
DESCRIBE(PathingEntity)
DESCRIBE(RandomPathingEntity, pathRadius)

void SteppingEntity::OnInitializeEntity()
{
	GetObject().SetLocalPosition(Map().GetMathematicalPosition(Cell()));
	StayHere();
	PlanStep();
}

void SteppingEntity::StayHere()
{
	sourcePosition = targetPosition = GetObject().LocalPosition();
	currentLerpAmount = 0;
	currentIdleTime = 0;
	isMoving = isIdle = false;
}

void SteppingEntity::StepTo(const MapCell &cell)
{
	StayHere();
	targetPosition = Map().GetMathematicalPosition(cell);
	isMoving = true;
	Reserve(cell);
	Face(cell - Cell());
}

void SteppingEntity::Idle()
{
	StayHere();
	isIdle = true;
}

void SteppingEntity::OnUpdateEntity(float deltaTime)
{
	if (isIdle) {
		currentIdleTime += deltaTime;
		if (currentIdleTime < idleTime)
			return;
		StayHere();
		return PlanStep();
	}
	currentLerpAmount += deltaTime;
	const float part = std::min(currentLerpAmount / timeToMoveSingleTile, 1.0f);
	GetObject().SetLocalPosition(glm::mix(sourcePosition, targetPosition, part));
	if (part < 1)
		return;
	if (!UpdateMapPosition())
		return;
	StayHere();
	OnReachBlockCenter(Cell());
}

void PatrollingEntity::OnInitializeEntity()
{
	const bool isGiven = std::abs(initialDirection) == 1 && !randomiseInitialDirection;
	currentDirection = isGiven ? initialDirection : RandomInt(0, 2) * 2 - 1;
	SteppingEntity::OnInitializeEntity();
}

MapCell PatrollingEntity::Next(int direction) const
{
	return Cell() + (patrolAxis == PatrolAxis::Horizontal ? MapCell{direction, 0} : MapCell{0, direction});
}

void PatrollingEntity::PlanStep()
{
	const MapCell next = Next(currentDirection);
	if (CanMoveTo(next))
		StepTo(next);
	else if (CanMoveTo(Next(-currentDirection)))
		OnReachEndOfPatrol();
	else
		OnCannotMove();
}

void OCDPatrollingEntity::OnReachEndOfPatrol()
{
	currentDirection = -currentDirection;
	PlanStep();
}

bool PathingEntity::WalkTo(const MapCell &goal)
{
	const auto way = PathFinding::GetPath(Cell(), goal, Map(), {});
	if (!way || !BlockIsEmpty(goal))
		return false;
	mWay.assign(way->rbegin(), way->rend());
	mWay.insert(mWay.begin(), goal);
	return true;
}

void PathingEntity::PlanStep()
{
	if (mWay.empty())
		return OnReachEndOfPath();
	if (!CanMoveTo(mWay.back()))
		return OnCannotMove();
	const MapCell next = mWay.back();
	mWay.pop_back();
	StepTo(next);
}

void RandomPathingEntity::OnReachEndOfPath()
{
	std::vector<MapCell> places;
	for (int x = -pathRadius; x <= pathRadius; x++)
		for (int y = -pathRadius; y <= pathRadius; y++)
			if (const MapCell place = Cell() + MapCell{x, y}; place != Cell() && BlockIsEmpty(place))
				places.push_back(place);
	Idle();
	if (!places.empty())
		WalkTo(places[RandomInt(0, places.size())]);
}
