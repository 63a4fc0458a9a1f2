#include "kit/PlatformerEntity.h"

#include "engine/Object.h"
#include "engine/Random.h"

#include <algorithm>
#include <cmath>

DESCRIBE(PlatformerFigure, speed)
DESCRIBE(PlatformerEntity, currentDirection, chanceToIdle, maximumFallAllowance, jumpHeight_Blocks, idleTime,
	minimumIdleInterval)
DESCRIBE(FreeRoamPlatformEntity)

void PlatformerFigure::OnInitializeEntity()
{
	mBody = {};
	mBody.speed = speed;
	Face(facing);
}

void PlatformerFigure::Move(float deltaTime, float direction)
{
	// The map may have grown since the last frame and given its cells new numbers, so the body's position is updated.
	const MapCell cell = Cell();
	const Vec3 middle = Map().GetMathematicalPosition(cell), size = Map().tileScale;
	const Vec3 aside = (middle - GetObject().LocalPosition()) / size;
	mBody.place = Vec2(cell.x + aside.x, cell.y + aside.y);
	mBody.Move(deltaTime, direction, [&](int x, int y) { return !BlockIsEmpty({x, y, cell.depth}); });
	const Vec2 moved = mBody.place - Vec2(cell.x, cell.y);
	Vec3 place = middle - Vec3(moved.x * size.x, moved.y * size.y, 0);
	if (arbitraryGroundPointEnabled)
		place.y = std::max(place.y, arbitraryGroundPoint + yGroundOffset);
	GetObject().SetLocalPosition(place);
}

void PlatformerEntity::OnInitializeEntity()
{
	PlatformerFigure::OnInitializeEntity();
	isMoving = isIdle = false;
	mSinceIdle = 0;
}

void PlatformerEntity::Idle()
{
	isMoving = false;
	isIdle = true;
	mIdleTime = 0;
	mSinceIdle = 0;
}

void PlatformerEntity::OnUpdateEntity(float deltaTime)
{
	mSinceIdle += deltaTime;
	if (isIdle) {
		mIdleTime += deltaTime;
		isIdle = mIdleTime < idleTime;
	} else if (!isMoving && Body().Stands()) {
		isMoving = EvaluateAction();
		mGoal = Cell().x + currentDirection;
		Face({currentDirection, 0});
	}
	if (!isMoving)
		return Move(deltaTime, 0);

	const float before = Body().place.x, longest = Body().speed * deltaTime;
	Move(deltaTime, std::clamp((mGoal - before) / longest, -1.0f, 1.0f));
	const bool isHeldUp = Body().place.x == before;
	isMoving = !Body().Stands() || (!isHeldUp && std::abs(mGoal - Body().place.x) > 0.01f);
}

bool FreeRoamPlatformEntity::EvaluateAction()
{
	for (const MapCell &cell : reservedBlocks)
		if (cell != Cell())
			Unreserve(cell);
	reservedBlocks.clear();

	if (CanIdle() && RandomFloat(0, 1) <= chanceToIdle) {
		Idle();
		return false;
	}
	const int next = Cell().x + currentDirection;
	if (FindGround(next) || FindLanding(next))
		return SetOut();
	reservedBlocks.clear();
	currentDirection = -currentDirection;
	return false;
}

bool FreeRoamPlatformEntity::SetOut()
{
	for (const MapCell &cell : reservedBlocks)
		Reserve(cell);
	return true;
}

// Looks for ground in the next column, at its own height or not too far below.
bool FreeRoamPlatformEntity::FindGround(int column)
{
	MapCell cell{column, Cell().y, Cell().depth};
	if (!CanMoveTo(cell))
		return false;
	reservedBlocks = {cell};
	for (int fall = 0; fall <= maximumFallAllowance; fall++) {
		cell.y++;
		if (!Controller().CanMoveTo(cell))
			return false;
		if (!BlockIsEmpty(cell))
			return true;
		reservedBlocks.push_back(cell);
	}
	return false;
}

// Jumps onto what stands in its way, if there is room on top of that and above its own head.
bool FreeRoamPlatformEntity::FindLanding(int column)
{
	const MapCell here = Cell();
	reservedBlocks.clear();
	if (BlockIsEmpty({column, here.y, here.depth}))
		return false;
	for (const int row : {here.y - 1, here.y, here.y + 1})
		if (!Controller().CanMoveTo({column, row, here.depth}))
			return false; // somebody is there, or on the way there
	for (int height = 1; height <= jumpHeight_Blocks; height++) {
		const MapCell above{here.x, here.y - height, here.depth}, landing{column, above.y, here.depth};
		if (!CanMoveTo(above) || !Controller().CanMoveTo(landing))
			return false;
		reservedBlocks.push_back(above);
		if (!BlockIsEmpty(landing))
			continue;
		reservedBlocks.push_back(landing);
		Jump(height);
		return true;
	}
	return false;
}
