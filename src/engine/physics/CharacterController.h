#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <memory>

struct Walker;

// An upright body that goes exactly where it is told, but not through the colliders of the scene: it slides along
// walls and climbs low steps. Its object stands in its middle.
class CharacterController : public Component {
public:
	CharacterController();
	~CharacterController() override;

	float radius = 0.5f;
	float height = 2;
	float stepHeight = 0.3f;

	void Move(Vec3 by);

protected:
	void OnDisabled() override;

private:
	std::unique_ptr<Walker> mWalker;

	DESCRIBED(CharacterController, Component)
};
