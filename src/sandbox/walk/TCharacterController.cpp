#include "sandbox/walk/TCharacterController.h"

#include "engine/Time.h"
#include "engine/input/Touches.h"

DESCRIBE(TCharacterController, mKeyStrokeMoveStep, MoveControlByTranslateGetAxis, MoveControlByVelocity,
	MoveControlByAddForce, MoveControlByMove)

void TCharacterController::OnStart()
{
	m_character = GetObject().Get<CharacterController>();
	m_rigidbody = GetObject().Get<RigidBody>();
}

void TCharacterController::MoveControlByTranslateGetAxis()
{
	const Vec2 axes = Input::KeyAxes() * (mKeyStrokeMoveStep * Time::Delta());
	GetObject().SetPosition(GetObject().Position() + GetObject().Rotation() * Vec3(axes.x, 0, axes.y));
}

void TCharacterController::MoveControlByVelocity()
{
	const Vec2 axes = Input::KeyAxes() * mKeyStrokeMoveStep;
	if (Input::IsHeld('w') || Input::IsHeld('s'))
		m_rigidbody->SetVelocity({0, 0, axes.y});
	if (Input::IsHeld('a') || Input::IsHeld('d'))
		m_rigidbody->SetVelocity({axes.x, 0, 0});
}

void TCharacterController::MoveControlByAddForce()
{
	const Vec2 axes = Input::KeyAxes() * mKeyStrokeMoveStep;
	m_rigidbody->AddForce({axes.x, 0, axes.y});
}

void TCharacterController::MoveControlByMove()
{
	const Vec2 axes = Input::KeyAxes();
	const float step = mKeyStrokeMoveStep * Time::Delta();
	m_character->Move(Vec3(axes.x, -9.8f * Time::Delta(), axes.y) * step);
}
