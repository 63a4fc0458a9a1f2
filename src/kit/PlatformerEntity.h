#pragma once

#include "kit/Entity.h"
#include "kit/PlatformBody.h"

#include <vector>

// An entity on a map that is seen from the side. It stands on blocks, and falls where there are none.
class PlatformerFigure : public QuilletTileMapper::Entity {
protected:
	void OnInitializeEntity() override;
	void Move(float deltaTime, float direction);
	const PlatformBody &Body() const { return mBody; }
	void Jump(float height) { mBody.Jump(height); }

private:
	PlatformBody mBody;
	float speed = 4; // cells in a second

	DESCRIBED(PlatformerFigure, QuilletTileMapper::Entity)
};

// A figure that walks by itself from column to column, and decides in each column where to go next.
class PlatformerEntity : public PlatformerFigure {
protected:
	// Decides where to go next: sets `currentDirection`, and returns whether the figure goes there.
	virtual bool EvaluateAction() = 0;

	void OnInitializeEntity() override;
	void OnUpdateEntity(float deltaTime) override;

	bool CanIdle() const { return mSinceIdle >= minimumIdleInterval; }
	void Idle();

	int currentDirection = 1; // or -1
	float chanceToIdle = 0.1f;
	int maximumFallAllowance = 2; // cells that it dares to fall
	int jumpHeight_Blocks = 1;
	std::vector<MapCell> reservedBlocks; // the cells reserved for the next step

private:
	float idleTime = 1;
	float minimumIdleInterval = 3;
	float mIdleTime = 0;
	float mSinceIdle = 0;
	float mGoal = 0; // the column to which it is on its way

	DESCRIBED(PlatformerEntity, PlatformerFigure)
};

// A figure that goes wherever it can: along the ground, down small steps and up onto blocks. Where it can do none of
// that, it turns.
class FreeRoamPlatformEntity : public PlatformerEntity {
protected:
	bool EvaluateAction() override;

private:
	bool FindGround(int column);
	bool FindLanding(int column);
	bool SetOut();

	DESCRIBED(FreeRoamPlatformEntity, PlatformerEntity)
};
