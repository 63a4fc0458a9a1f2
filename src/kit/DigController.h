#pragma once

#include "kit/PlatformerEntity.h"
#include "kit/StreamingMap.h"

#include <string>

// The figure that the player moves with the keys: A and D to walk, W to jump, or the arrows.
class PlatformerPlayer : public PlatformerFigure {
protected:
	void OnInitializeEntity() override;
	void OnUpdateEntity(float deltaTime) override;
	virtual void HandleInput(float deltaTime);

private:
	float jumpHeight = 1; // in cells

	DESCRIBED(PlatformerPlayer, PlatformerFigure)
};

// A player's figure that can also dig out the block in front of it. A streaming map stores the hole, so that it is
// still there when the player comes back.
class DigController : public PlatformerPlayer {
public:
	void Dig();

protected:
	void OnInitializeEntity() override;
	void HandleInput(float deltaTime) override;

private:
	std::string digButton = "f"; // a letter
	Ref<StreamingMap> streamingMap;

	DESCRIBED(DigController, PlatformerPlayer)
};
