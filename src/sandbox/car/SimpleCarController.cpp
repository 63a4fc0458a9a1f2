#include "sandbox/car/SimpleCarController.h"

#include "engine/Time.h"

#include <algorithm>
#include <cmath>
#include <utility>

DESCRIBE(SimpleCarController, maxSpeed, turboEffect, axleInfos, centerOfMass, maxMotorTorque, maxReversingSpeed,
	reversing, antiRoll, downForce, maxSteerAngle, maxSpeedSteerAngle, maxSpeedSteerResponse, steeringResponseSpeed,
	StartTurbo, StopTurbo, BeDestroy)

namespace {
constexpr float SteerAngleAtRest = 28;
constexpr float MiddlingSpeed = 11.11f;
constexpr float BrakeTorque = 3000;
constexpr float TopSpeedBackwards = 20;

float SignOf(float number)
{
	return number < 0 ? -1 : 1;
}
}

void FieldText<AxleInfo>::Read(AxleInfo &field, std::string_view text, FieldReader &reader)
{
	auto next = [&text] {
		text = Trim(text);
		const std::size_t end = std::min(text.find(' '), text.size());
		const std::string_view word = text.substr(0, end);
		text.remove_prefix(end);
		return word;
	};
	FieldText<Ref<Wheel>>::Read(field.leftWheel, next(), reader);
	FieldText<Ref<Wheel>>::Read(field.rightWheel, next(), reader);
	for (std::string_view word = next(); !word.empty(); word = next()) {
		if (word != "motor" && word != "steering")
			throw FieldError("an axle has a motor or steering, not \"" + std::string(word) + "\"");
		(word == "motor" ? field.motor : field.steering) = true;
	}
}

void FieldText<AxleInfo>::Copy(AxleInfo &to, const AxleInfo &from)
{
	to = from;
	CopyField(to.leftWheel, from.leftWheel);
	CopyField(to.rightWheel, from.rightWheel);
}

void SimpleCarController::OnStart()
{
	mCurrentMotorTorque = maxMotorTorque;
	myRigidbody = GetObject().Get<RigidBody>();
	myRigidbody->SetCentreOfMass(centerOfMass);
}

void SimpleCarController::OnFrame()
{
	if (beDestroy)
		return;
	AutoBackUp();
	AutoRollover();
}

void SimpleCarController::OnFixedStep()
{
	MeasureSpeed();
	myRigidbody->AddForce({0, -downForce, 0});
	Steer();
	TurnWheels();
}

void SimpleCarController::MeasureSpeed()
{
	mCurrentSpeed = glm::dot(myRigidbody->Velocity(), GetObject().Forward());
	const float top = reversing ? maxReversingSpeed : maxSpeed;
	const float speedFactor = top > 0 ? std::min(std::abs(mCurrentSpeed) / top, 1.f) : 0;
	curvedSpeedFactor = reversing ? 0 : CurveFactor(speedFactor);
}

void SimpleCarController::Steer()
{
	float speed = glm::mix(steeringResponseSpeed, steeringResponseSpeed * maxSpeedSteerResponse, curvedSpeedFactor);
	if (steerInput == 0)
		speed *= 2;
	if (SignOf(steerInput) != SignOf(mCurrentSteerAngle))
		speed *= 4;

	const float most = SteerAngleAtRest - maxSteerAngle;
	const float lost = std::max(std::min(mCurrentSpeed * most / MiddlingSpeed, most), 0.f);
	const float limit = (SteerAngleAtRest - lost) * glm::mix(1.f, maxSpeedSteerAngle, curvedSpeedFactor);
	const float step = speed * Time::FixedStep;
	mCurrentSteerAngle += std::clamp(steerInput * limit - mCurrentSteerAngle, -step, step);
}

void SimpleCarController::TurnWheels()
{
	for (const AxleInfo &axle : axleInfos) {
		for (const Ref<Wheel> &wheel : {axle.leftWheel, axle.rightWheel}) {
			WheelCollider &body = wheel->Body();
			if (axle.steering)
				body.steerAngle = mCurrentSteerAngle;
			if (axle.motor) {
				const bool stops = beDestroy || isBraking;
				body.brakeTorque = stops ? BrakeTorque : 0;
				body.motorTorque = stops ? body.motorTorque : motor;
			}
			wheel->UpdateWheel(isBraking, mCurrentSpeed, mCurrentSteerAngle);
		}
	}
}

void SimpleCarController::Drive(bool forward, float newSteerInput)
{
	steerInput = beDestroy ? 0 : newSteerInput;
	if (beDestroy) {
		motor = 0;
		return;
	}
	const bool drivesForward = forward && !autoBackUp;
	if (drivesForward)
		motor = mCurrentSpeed < maxSpeed ? mCurrentMotorTorque : -0.5f * mCurrentMotorTorque;
	else
		motor = mCurrentSpeed > -TopSpeedBackwards ? -mCurrentMotorTorque : 0;
	isBraking = drivesForward ? mCurrentSpeed < -1 : mCurrentSpeed > 1;
}

void SimpleCarController::StartTurbo()
{
	mCurrentMotorTorque = 3 * maxMotorTorque;
	if (turboEffect)
		turboEffect->Play();
}

void SimpleCarController::StopTurbo()
{
	mCurrentMotorTorque = maxMotorTorque;
	if (turboEffect)
		turboEffect->Stop();
}

void SimpleCarController::BeDestroy()
{
	beDestroy = true;
	for (const AxleInfo &axle : axleInfos) {
		axle.leftWheel->BeDestroy();
		axle.rightWheel->BeDestroy();
	}
}

void SimpleCarController::AutoBackUp()
{
	if (autoBackUp)
		return;
	cantForwardTime = std::abs(mCurrentSpeed) < 1 ? cantForwardTime + Time::Delta() : 0;
	if (cantForwardTime <= 1)
		return;
	cantForwardTime = 0;
	autoBackUp = true;
	if (!IsCallPending<&SimpleCarController::StopAutoBackUp>())
		CallLater<&SimpleCarController::StopAutoBackUp>(2);
}

void SimpleCarController::AutoRollover()
{
	const bool liesOver = GetObject().Up().y < 0;
	if (autoRollover) {
		rolloverForce += Time::Delta() * downForce * 4;
		const bool isDownRight = glm::dot(GetObject().Right(), Vec3(0, -1, 0)) >= 0;
		myRigidbody->AddOwnTorque({0, 0, isDownRight ? rolloverForce : -rolloverForce});
		autoRollover = liesOver;
		return;
	}
	rolloverTime = liesOver ? rolloverTime + Time::Delta() : 0;
	if (rolloverTime <= 3)
		return;
	autoRollover = true;
	rolloverForce = 0;
}

void SimpleCarController::AntiRollBar(const AxleInfo &axle)
{
	auto travelOf = [](const WheelCollider &wheel) {
		const float down = -wheel.GetObject().ToLocal(wheel.GroundPoint()).y;
		return wheel.IsGrounded() ? (down - wheel.radius) / wheel.suspensionDistance : 1;
	};
	const WheelCollider &left = axle.leftWheel->Body(), &right = axle.rightWheel->Body();
	const float force = (travelOf(left) - travelOf(right)) * antiRoll;
	for (const auto &[wheel, up] : {std::pair(&left, -force), std::pair(&right, force)})
		if (wheel->IsGrounded())
			myRigidbody->AddForceAt(wheel->GetObject().Up() * up, wheel->GetObject().Position());
}
