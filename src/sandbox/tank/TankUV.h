#pragma once

#include "engine/Component.h"

class Renderer;

// Moves the picture of a tank's track as fast as the tank drives.
class TankUV : public Component {
public:
	float mTrailMaterialOffsetSpeed = 0.1f; // how far the picture moves in a frame at full speed, as a part of its size
	float mMoveSpeed = 6;                   // full speed
	float _moveSpeed = 2;                   // the current speed; below 0 backwards

protected:
	void OnFrame() override;

private:
	Ref<Renderer> mTrailMaterial;

	DESCRIBED(TankUV, Component)
};
