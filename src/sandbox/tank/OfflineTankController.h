#pragma once

#include "engine/Object.h"
#include "engine/physics/RigidBody.h"
#include "sandbox/touch/InputManager.h"

// The player's tank in the sandbox: the stick "Joystick_Move" drives it, "Joystick_Attack" turns the gun and fires when
// it is let go. The keys W, A, S and D or the arrows drive it as well.
class OfflineTankController : public Component {
public:
	// Move drives the hull one step, and GunMove turns the gun, to where a stick points.
	void Move(float x, float y);
	void GunMove(float x, float y);
	void PCJoystick();
	float GetMoveSpeed() const { return mTankMoveInput * 4; }
	float GetGunMoveSpeed() const { return glm::length(mJoysticGunMovekPos) * 4; }

protected:
	void OnStart() override;
	void OnEnabled() override;
	void OnDisabled() override;
	void OnFrame() override;
	void OnFixedStep() override;

private:
	void On_JoystickMoveStart(const Joystick &joystick);
	void On_JoystickMove(const Joystick &joystick);
	void On_JoystickMoveEnd(const Joystick &joystick);
	void Fire();

	Ref<InputManager> mInputManager;
	Ref<RigidBody> mRigidBody, mRigidBodyGun; // the hull and the turret
	Ref<Object> mBulletTemplate;
	Ref<Object> mEmitObj; // where shells start
	float mTankRadius = 0;
	float mTankMoveInput = 0; // 1 while the tank drives
	Vec2 mJoystickMovePos{0};
	Vec2 mJoysticGunMovekPos{0};
	bool mIsDrivenByKeys = false;

	DESCRIBED(OfflineTankController, Component)
};
