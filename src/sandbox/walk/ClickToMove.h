#pragma once

#include "engine/Object.h"
#include "engine/input/Gestures.h"
#include "engine/walking/NavAgent.h"

// Walks to where the player clicks on the ground.
class ClickWalker : public Component {
protected:
	virtual void GoTo(Vec3 place) = 0;

	void OnEnabled() override;
	void OnDisabled() override;

private:
	void OnTouchStart(const Gesture &click);

	DESCRIBED(ClickWalker, Component)
};

// A walker that marks the place to which it goes.
class NavMeshPlayer : public ClickWalker {
protected:
	void GoTo(Vec3 place) override;
	void OnStart() override;

private:
	Ref<Object> mTarget; // the mark
	Ref<NavAgent> mPlayer;

	DESCRIBED(NavMeshPlayer, ClickWalker)
};

// A walker that stands in the way of others once it has arrived.
class MovePick : public ClickWalker {
protected:
	void GoTo(Vec3 place) override;
	void OnStart() override;
	void OnFrame() override;

private:
	Ref<NavAgent> agent;
	Ref<NavObstacle> obstacle;

	DESCRIBED(MovePick, ClickWalker)
};
