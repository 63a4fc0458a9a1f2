#pragma once

#include "engine/Object.h"
#include "engine/physics/WheelCollider.h"

class AudioSource;

// One wheel of the car as the player sees it: it stands on the ground, leaves a trail on lawn and sand, and another one
// where it brakes or skids.
class Wheel : public Component {
public:
	enum GroundKind { OnSky = -1, OnRoad, OnLawn, OnDesert };

	// Called by the car in each step.
	void UpdateWheel(bool isBraking, float currentVelocity, float currentSteerAngle);
	void BeDestroy();

	bool IsGrounded();
	bool IsSkidding() const { return isSkid; }
	GroundKind Ground() const { return OnWhat; }
	WheelCollider &Body() const { return *wheelCollider; }

protected:
	void OnCreated() override;
	void OnFrame() override;

private:
	void CheckVisible();
	void CastSuspensionRay();
	void PlaceModel();
	void ShowEffect();
	void EndSkidTrail();
	void ShowGroundTrail();
	void EndGroundTrail();

	Ref<WheelCollider> wheelCollider;
	Ref<Object> wheelModel;
	Ref<Object> lawnTrail, desertTrail, skidTrail; // templates
	Ref<AudioSource> brakeSound;

	float rayLength = 0;
	float suspensionDistance = 0;
	bool isGrounded = false;
	bool visible = true;
	GroundKind OnWhat = OnSky, OnWhat_Old = OnSky; // the ground now, and that of the current trail
	bool isBrake = false, isSkid = false;
	double skidActiveTime = 0; // when the car last went straight, at speed
	Ref<Object> nowTrail, wheelTrail;

	DESCRIBED(Wheel, Component)
};
