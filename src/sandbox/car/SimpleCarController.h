#pragma once

#include "engine/Object.h"
#include "engine/physics/RigidBody.h"
#include "sandbox/car/TurboEffect.h"
#include "sandbox/car/Wheel.h"

#include <string_view>
#include <vector>

// An axle of a car. A template names both wheels and then what the axle does: "Left Right motor steering".
struct AxleInfo {
	Ref<Wheel> leftWheel, rightWheel;
	bool motor = false, steering = false;
};
template <>
struct FieldText<AxleInfo> {
	static void Read(AxleInfo &field, std::string_view text, FieldReader &reader);
	static void Copy(AxleInfo &to, const AxleInfo &from);
};

// Drives a car on wheels: its motor, its brakes and how far it may steer at which speed. A car that is stuck backs up
// by itself, one that lies on its roof turns over. Speeds are units a second ahead, angles degrees to the right.
class SimpleCarController : public Component {
public:
	float maxSpeed = 60;

	// Takes what the driver wants in this frame: to go ahead or back, and to steer, from -1 (left) to 1 (right).
	void Drive(bool forward, float newSteerInput);
	void StartTurbo();
	void StopTurbo();
	// Wrecks the car, for good.
	void BeDestroy();

	float CurrentSpeed() const { return mCurrentSpeed; }
	float CurrentSteerAngle() const { return mCurrentSteerAngle; }
	float CurrentMotorTorque() const { return mCurrentMotorTorque; }
	bool IsBraking() const { return isBraking; }

	// Holds the car upright: pulls it down at the wheel that hangs lower, and lifts it at the other one.
	void AntiRollBar(const AxleInfo &axle);
	static float CurveFactor(float f) { return 1 - (1 - f) * (1 - f); }

protected:
	void OnStart() override;
	void OnFrame() override;
	void OnFixedStep() override;

private:
	void MeasureSpeed();
	void Steer();
	void TurnWheels();
	void AutoBackUp();
	void StopAutoBackUp() { autoBackUp = false; }
	void AutoRollover();

	Ref<RigidBody> myRigidbody;
	Ref<TurboEffect> turboEffect;
	std::vector<AxleInfo> axleInfos;
	Vec3 centerOfMass{0, 0, 0.5f};
	float maxMotorTorque = 0;
	float maxReversingSpeed = 0;
	bool reversing = false;
	float antiRoll = 5000;
	int downForce = 45000;
	float maxSteerAngle = 28;          // from a middling speed on; at rest it is always 28
	float steeringResponseSpeed = 200; // degrees a second, at rest
	// The parts of the steering angle and of the steering speed that are left at top speed.
	float maxSpeedSteerAngle = 0.23f, maxSpeedSteerResponse = 0.5f;

	float mCurrentSpeed = 0, mCurrentSteerAngle = 0, mCurrentMotorTorque = 0;
	float curvedSpeedFactor = 0; // the speed as a part of the top speed, eased by CurveFactor
	float steerInput = 0;
	float motor = 0;
	bool isBraking = false;
	bool beDestroy = false;
	bool autoBackUp = false;
	float cantForwardTime = 0;
	bool autoRollover = false;
	float rolloverTime = 0, rolloverForce = 0;

	DESCRIBED(SimpleCarController, Component)
};
