#pragma once

#include "kit/Entity.h"
#include "kit/PlatformBody.h"

#include <vector>

// Whoever stands on the blocks of a map that is seen from the side, and falls where there are none.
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

// Walks from column to column, and thinks about its way in each of them.
class PlatformerEntity : public PlatformerFigure {
protected:
	// Sets where to go, and says whether it goes.
	virtual bool EvaluateAction() = 0;

	void OnInitializeEntity() override;
	void OnUpdateEntity(float deltaTime) override;

	bool CanIdle() const { return mSinceIdle >= minimumIdleInterval; }
	void Idle();

	int currentDirection = 1; // or -1
	float chanceToIdle = 0.1f;
	int maximumFallAllowance = 2; // cells that it dares to fall
	int jumpHeight_Blocks = 1;
	std::vector<MapCell> reservedBlocks; // on its way

private:
	float idleTime = 1;
	float minimumIdleInterval = 3;
	float mIdleTime = 0;
	float mSinceIdle = 0;
	float mGoal = 0; // the column to which it is on its way

	DESCRIBED(PlatformerEntity, PlatformerFigure)
};

// Goes wherever it can: along the ground, down small steps and up onto blocks. Where it can do none of that, it turns.
class FreeRoamPlatformEntity : public PlatformerEntity {
protected:
	bool EvaluateAction() override;

private:
	bool FindGround(int column);
	bool FindLanding(int column);
	bool SetOut();

	DESCRIBED(FreeRoamPlatformEntity, PlatformerEntity)
};
