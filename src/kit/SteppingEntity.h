#pragma once

#include "kit/Entity.h"

// An entity that walks from the centre of one cell to the centre of the next, and decides there where to go. When
// something is in its way, it rests and then decides again.
class SteppingEntity : public QuilletTileMapper::Entity {
protected:
	// Decides what to do next, and calls StepTo or Idle for that. If it calls neither, it is called again after the
	// time of a step.
	virtual void PlanStep() = 0;
	void StepTo(const MapCell &cell);
	void Idle();
	// Called when something is in the entity's way.
	virtual void OnCannotMove() { Idle(); }

	void OnInitializeEntity() override;
	void OnUpdateEntity(float deltaTime) override;
	void OnReachBlockCenter(const MapCell &) override { PlanStep(); }

private:
	void StayHere();

	float timeToMoveSingleTile = 1; // seconds
	float idleTime = 0;
	float currentLerpAmount = 0; // seconds since the step began
	float currentIdleTime = 0;
	Vec3 sourcePosition{0}, targetPosition{0};

	DESCRIBED(SteppingEntity, QuilletTileMapper::Entity)
};

enum class PatrolAxis { Vertical, Horizontal };
template <>
struct EnumNames<PatrolAxis> {
	static constexpr std::string_view names[] = {"vertical", "horizontal"};
};

// An entity that walks along a row or a column. Derived classes decide what happens at the end.
class PatrollingEntity : public SteppingEntity {
protected:
	// Called when the entity cannot go on, but can go back.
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

// Walks to and fro along its row or column for ever.
class OCDPatrollingEntity : public PatrollingEntity {
protected:
	void OnReachEndOfPatrol() override;

	DESCRIBED(OCDPatrollingEntity, PatrollingEntity)
};

// An entity that walks along a path that PathFinding has found around obstacles.
class PathingEntity : public SteppingEntity {
public:
	// Sends the entity to a cell, where it rests. Returns false when it cannot get there.
	bool WalkTo(const MapCell &goal);

protected:
	void PlanStep() override;
	virtual void OnReachEndOfPath() { Idle(); }

private:
	std::vector<MapCell> mWay; // the rest of the path, the next cell last

	DESCRIBED(PathingEntity, SteppingEntity)
};

// Walks to one random cell after the other, each at most `pathRadius` columns and rows away.
class RandomPathingEntity : public PathingEntity {
protected:
	void OnReachEndOfPath() override;
	void OnCannotMove() override { OnReachEndOfPath(); }

private:
	int pathRadius = 5;

	DESCRIBED(RandomPathingEntity, PathingEntity)
};
