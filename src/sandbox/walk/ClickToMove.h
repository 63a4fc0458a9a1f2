#pragma once

#include "engine/Object.h"
#include "engine/input/Gestures.h"
#include "engine/walking/NavAgent.h"

// Two who walk to where the player clicks on the ground.

// Marks the place.
class NavMeshPlayer : public Component {
protected:
	void OnStart() override;
	void OnEnabled() override;
	void OnDisabled() override;

private:
	void GoTo(const Gesture &click);

	Ref<Object> mTarget; // the mark
	Ref<NavAgent> mPlayer;

	DESCRIBED(NavMeshPlayer, Component)
};

// Stands in the way of others once it has arrived.
class MovePick : public Component {
protected:
	void OnStart() override;
	void OnEnabled() override;
	void OnDisabled() override;
	void OnFrame() override;

private:
	void GoTo(const Gesture &click);

	Ref<NavAgent> agent;
	Ref<NavObstacle> obstacle;

	DESCRIBED(MovePick, Component)
};
