#include "sandbox/tank/OfflineTankController.h"

#include "engine/Time.h"
#include "engine/World.h"
#include "engine/input/Collider.h"
#include "engine/input/Touches.h"
#include "sandbox/tank/BrickContact.h"
#include "sandbox/tank/OfflineTankBullet.h"

#include <utility>

DESCRIBE(OfflineTankController, mInputManager, mRigidBody, mRigidBodyGun, mBulletTemplate, mEmitObj)

void OfflineTankController::OnStart()
{
	if (const Ref<SphereCollider> body = GetObject().GetBelow<SphereCollider>())
		mTankRadius = body->Radius();
}

void OfflineTankController::OnEnabled()
{
	mInputManager->mJoystickStartEvent.Add(Bind<&OfflineTankController::On_JoystickMoveStart>(this));
	mInputManager->mJoystickMoveEvent.Add(Bind<&OfflineTankController::On_JoystickMove>(this));
	mInputManager->mJoystickEndEvent.Add(Bind<&OfflineTankController::On_JoystickMoveEnd>(this));
}

void OfflineTankController::OnDisabled()
{
	if (!mInputManager)
		return;
	mInputManager->mJoystickStartEvent.Remove(Bind<&OfflineTankController::On_JoystickMoveStart>(this));
	mInputManager->mJoystickMoveEvent.Remove(Bind<&OfflineTankController::On_JoystickMove>(this));
	mInputManager->mJoystickEndEvent.Remove(Bind<&OfflineTankController::On_JoystickMoveEnd>(this));
}

void OfflineTankController::PCJoystick()
{
	mJoystickMovePos = Input::KeyAxes();
	mTankMoveInput = mJoystickMovePos == Vec2(0) ? 0 : 1;
}

void OfflineTankController::OnFrame()
{
	// Without a key held, the stick on the screen drives.
	const bool isHeld = Input::KeyAxes() != Vec2(0);
	if (std::exchange(mIsDrivenByKeys, isHeld) || isHeld)
		PCJoystick();
}

void OfflineTankController::OnFixedStep()
{
	Move(mJoystickMovePos.x, mJoystickMovePos.y);
	GunMove(mJoysticGunMovekPos.x, mJoysticGunMovekPos.y);
}

void OfflineTankController::Move(float x, float y)
{
	if (GetMoveSpeed() <= 0)
		return;
	const Quat heading = bricks::HeadingOf({x, y});
	Vec3 place = GetObject().Position() + heading * Vec3(1, 0, 0) * (Time::FixedStep * GetMoveSpeed());
	for (const Ref<Collider> &brick : bricks::Touching(place, mTankRadius))
		if (brick->GetObject().GetAbove<RigidBody>() != mRigidBody)
			place = bricks::PushOut(place, brick->Nearest(place), mTankRadius);
	GetObject().SetPosition(place);
	mRigidBody->SetRotation(heading);
}

void OfflineTankController::GunMove(float x, float y)
{
	if (GetGunMoveSpeed() > 0)
		mRigidBodyGun->SetRotation(bricks::HeadingOf({x, y}));
}

void OfflineTankController::On_JoystickMoveStart(const Joystick &joystick)
{
	if (joystick.name == "Joystick_Move") {
		mJoystickMovePos = Vec2(0);
		mTankMoveInput = 0;
	} else if (joystick.name == "Joystick_Attack") {
		mJoysticGunMovekPos = Vec2(0);
	}
}

void OfflineTankController::On_JoystickMove(const Joystick &joystick)
{
	if (joystick.name == "Joystick_Move") {
		mJoystickMovePos = joystick.axis;
		mTankMoveInput = 1;
	} else if (joystick.name == "Joystick_Attack") {
		mJoysticGunMovekPos = joystick.axis;
	}
}

void OfflineTankController::On_JoystickMoveEnd(const Joystick &joystick)
{
	On_JoystickMoveStart(joystick); // the stick is back in its middle
	if (joystick.name == "Joystick_Attack")
		Fire();
}

void OfflineTankController::Fire()
{
	const Ref<Object> shell = CopyInactive(mBulletTemplate);
	const Ref<OfflineTankBullet> bullet = shell ? shell->Get<OfflineTankBullet>() : nullptr;
	if (bullet)
		bullet->EmitBullet(mRigidBodyGun->GetObject().Rotation(), mEmitObj->Position());
	if (shell)
		shell->SetActive(true);
}
