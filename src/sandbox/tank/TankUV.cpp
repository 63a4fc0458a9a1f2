#include "sandbox/tank/TankUV.h"

#include "engine/Renderer.h"
#include "sandbox/tank/OfflineTankController.h"

#include <algorithm>
#include <cmath>

DESCRIBE(TankUV, mTrailMaterialOffsetSpeed, mMoveSpeed, _moveSpeed, mTrailMaterial)

void TankUV::OnFrame()
{
	if (const Ref<OfflineTankController> tank = GetObject().GetAbove<OfflineTankController>())
		_moveSpeed = tank->GetMoveSpeed();
	const float part = std::min(std::abs(_moveSpeed / mMoveSpeed), 1.f);
	mTrailMaterial->material.textureOffset.x += std::copysign(part * mTrailMaterialOffsetSpeed, _moveSpeed);
}
