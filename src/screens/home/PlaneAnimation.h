#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"

struct Gesture;

// The aeroplane that brings a new player to the garden. It lies at the shore from then on, with the waves beside it.
class PlaneAnimationFinishEvent : public Component {
public:
	// Makes the aeroplane fly to the shore. The view stays there until it has landed, or the player taps; then the
	// music begins, the home screen shows, and the first tutorial comes.
	static void Land();
	static bool IsLanding();

protected:
	void OnDestroyed() override;

private:
	void OnTouch(const Gesture &);
	void PlaneLandStart();
	void PlaneLandFinish();
	void ShowWaves(bool isShown);

	bool mIsLanding = false;

	DESCRIBED(PlaneAnimationFinishEvent, Component)
};

class PlanePropellerScript : public Component {
protected:
	void OnFrame() override;

private:
	float fSpeed = 5; // degrees in a second

	DESCRIBED(PlanePropellerScript, Component)
};
