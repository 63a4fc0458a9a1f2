#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <limits>
#include <memory>

class NavWorld;

// Walks to where it is told: round everything that stands in the scene, and past others who walk.
class NavAgent : public Component {
public:
	float speed = 3.5f;
	float acceleration = 16;
	float radius = 0.4f;

	void SetDestination(Vec3 place);
	void Stop();
	// Along the way that it will take. Infinite as long as that is not known.
	float RemainingDistance() const { return mRemaining; }

protected:
	void OnEnabled() override;
	void OnDisabled() override;
	void OnAnimate() override;

private:
	friend class NavWorld;

	std::shared_ptr<NavWorld> mWorld;
	int mNumber = -1; // in the library
	float mLift = 0;  // of the object above the ground
	Vec3 mDestination{0};
	bool hasDestination = false, isAsked = false;
	float mRemaining = std::numeric_limits<float>::infinity();

	DESCRIBED(NavAgent, Component)
};

// Stands in the way of those who walk; they go round it.
class NavObstacle : public Component {
public:
	float radius = 0.4f;

	DESCRIBED(NavObstacle, Component)
};
