#include "kit/DigController.h"

#include "engine/World.h"
#include "engine/input/Touches.h"

#include <cmath>

DESCRIBE(PlatformerPlayer, jumpHeight)
DESCRIBE(DigController, digButton)

void PlatformerPlayer::OnInitializeEntity()
{
	PlatformerFigure::OnInitializeEntity();
	Controller().RegisterPlayer(*this);
}

void PlatformerPlayer::OnUpdateEntity(float deltaTime)
{
	HandleInput(deltaTime);
}

void PlatformerPlayer::HandleInput(float deltaTime)
{
	const Vec2 axes = Input::KeyAxes();
	if (axes.y != 0)
		Face({0, axes.y > 0 ? -1 : 1});
	else if (axes.x != 0)
		Face({axes.x > 0 ? 1 : -1, 0});
	if (axes.y > 0)
		Jump(jumpHeight);
	isMoving = axes.x != 0;
	isIdle = !isMoving;
	Move(deltaTime, axes.x);
}

void DigController::OnInitializeEntity()
{
	PlatformerPlayer::OnInitializeEntity();
	streamingMap = FindAny<StreamingMap>();
}

void DigController::HandleInput(float deltaTime)
{
	PlatformerPlayer::HandleInput(deltaTime);
	if (!digButton.empty() && Input::IsPressed(digButton.front()))
		Dig();
}

void DigController::Dig()
{
	const MapCell cell{Cell().x + facing.x, Cell().y + facing.y};
	const int width = streamingMap ? streamingMap->Width() : Map().GetMapWidth();
	const int height = streamingMap ? streamingMap->Height() : Map().GetMapHeight();
	if (cell.x < 0 || cell.y < 0 || cell.x >= width || cell.y >= height)
		return;
	BlockUtilities::RemoveBlockFromMap(Map(), cell, false);
	if (streamingMap)
		streamingMap->SetBlockPrefabAt(nullptr, cell);
}
