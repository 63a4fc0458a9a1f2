#pragma once

#include "kit/Entity.h"

// Goes from the middle of one cell to the middle of the next, and asks there where to go. What holds it up makes it
// rest and ask again.
class SteppingEntity : public QuilletTileMapper::Entity {
protected:
	// Calls StepTo or Idle. If it calls neither, it is called again after the time of a step.
	virtual void PlanStep() = 0;
	void StepTo(const MapCell &cell);
	void Idle();
	// Called when something is in its way.
	virtual void OnCannotMove() { Idle(); }

	void OnInitializeEntity() override;
	void OnUpdateEntity(float deltaTime) override;
	void OnReachBlockCenter(const MapCell &) override { PlanStep(); }

private:
	void StayHere();

	float timeToMoveSingleTile = 1; // seconds
	float idleTime = 0;
	float currentLerpAmount = 0; // seconds of this step
	float currentIdleTime = 0;
	Vec3 sourcePosition{0}, targetPosition{0};

	DESCRIBED(SteppingEntity, QuilletTileMapper::Entity)
};

enum class PatrolAxis { Vertical, Horizontal };
template <>
struct EnumNames<PatrolAxis> {
	static constexpr std::string_view names[] = {"vertical", "horizontal"};
};

// Walks along a row or a column. Its kinds say what happens at the end.
class PatrollingEntity : public SteppingEntity {
protected:
	// Called when it cannot go on, but can go back.
	virtual void OnReachEndOfPatrol() {}

	void OnInitializeEntity() override;
	void PlanStep() override;

	int currentDirection = 1; // or -1

private:
	MapCell Next(int direction) const;

	PatrolAxis patrolAxis = PatrolAxis::Vertical;
	int initialDirection = 1;
	bool randomiseInitialDirection = false;

	DESCRIBED(PatrollingEntity, SteppingEntity)
};

// To and fro for ever.
class OCDPatrollingEntity : public PatrollingEntity {
protected:
	void OnReachEndOfPatrol() override;

	DESCRIBED(OCDPatrollingEntity, PatrollingEntity)
};

// Walks a way that was found for it, around what stands there.
class PathingEntity : public SteppingEntity {
public:
	// False when no way leads there. It rests once it has come there.
	bool WalkTo(const MapCell &goal);

protected:
	void PlanStep() override;
	virtual void OnReachEndOfPath() { Idle(); }

private:
	std::vector<MapCell> mWay; // the last one is the next

	DESCRIBED(PathingEntity, SteppingEntity)
};

// Walks to one place after the other, wherever it can go within its radius.
class RandomPathingEntity : public PathingEntity {
protected:
	void OnReachEndOfPath() override;
	void OnCannotMove() override { OnReachEndOfPath(); }

private:
	int pathRadius = 5;

	DESCRIBED(RandomPathingEntity, PathingEntity)
};
