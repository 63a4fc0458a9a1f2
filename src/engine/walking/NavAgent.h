#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <limits>
#include <memory>

class NavWorld;

// Makes its object walk to a destination: round everything that stands in the scene, and past other agents.
class NavAgent : public Component {
public:
	float speed = 3.5f;
	float acceleration = 16;
	float radius = 0.4f;

	void SetDestination(Vec3 place);
	void Stop();
	// Returns the length of the remaining path. It is infinite until the path is known.
	float RemainingDistance() const { return mRemaining; }

protected:
	void OnEnabled() override;
	void OnDisabled() override;
	void OnAnimate() override;

private:
	friend class NavWorld;

	std::shared_ptr<NavWorld> mWorld;
	int mNumber = -1; // the agent's number in the navigation library, or -1
	float mLift = 0;  // the height of the object above the ground
	Vec3 mDestination{0};
	bool hasDestination = false, isAsked = false;
	float mRemaining = std::numeric_limits<float>::infinity();

	DESCRIBED(NavAgent, Component)
};

// Makes its object an obstacle, which agents walk around.
class NavObstacle : public Component {
public:
	float radius = 0.4f;

	DESCRIBED(NavObstacle, Component)
};
