#pragma once

#include "engine/Object.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/RigidBody.h"

// Moves its object by the keys. It has four ways of doing so, to compare them; each frame uses the first.
class TCharacterController : public Component {
public:
	void MoveControlByTranslateGetAxis();
	void MoveControlByVelocity();
	void MoveControlByAddForce();
	void MoveControlByMove();

protected:
	void OnStart() override;
	void OnFrame() override { MoveControlByTranslateGetAxis(); }

private:
	float mKeyStrokeMoveStep = 1.5f; // units a second
	Ref<CharacterController> m_character;
	Ref<RigidBody> m_rigidbody;

	DESCRIBED(TCharacterController, Component)
};
