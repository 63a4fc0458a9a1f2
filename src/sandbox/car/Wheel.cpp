#include "sandbox/car/Wheel.h"

#include "engine/AudioSource.h"
#include "engine/Tag.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/input/Cast.h"
#include "engine/input/Collider.h"
#include "engine/physics/RigidBody.h"
#include "sandbox/View.h"

#include <cmath>
#include <utility>

DESCRIBE(Wheel, wheelCollider, wheelModel, lawnTrail, desertTrail, skidTrail, brakeSound)

namespace {
struct GroundTag {
	std::string_view tag;
	Wheel::GroundKind kind;
};
constexpr GroundTag groundTags[] = {{"Road", Wheel::OnRoad}, {"Lawn", Wheel::OnLawn}, {"Mountain", Wheel::OnLawn},
	{"Desert", Wheel::OnDesert}, {"Sandbeach", Wheel::OnDesert}};

// Detaches a trail from the wheel, so that it stays where it lies, and removes it some seconds later.
void LeaveBehind(Ref<Object> &trail, float seconds)
{
	const Ref<Object> left = std::exchange(trail, nullptr);
	if (!left)
		return;
	left->SetParent(nullptr, true);
	DestroyLater(left, seconds);
}
}

void Wheel::OnCreated()
{
	rayLength = wheelCollider->radius + wheelCollider->suspensionDistance - wheelCollider->centre.y;
	CallEvery<&Wheel::CheckVisible>(1, 1);
}

void Wheel::CheckVisible()
{
	visible = view::Shows(GetObject().Position());
}

void Wheel::OnFrame()
{
	if (visible) {
		CastSuspensionRay();
		PlaceModel();
	}
	ShowEffect();
	ShowGroundTrail();
}

void Wheel::CastSuspensionRay()
{
	isGrounded = false;
	const Ref<RigidBody> car = GetObject().GetAbove<RigidBody>();
	const Ray down{GetObject().Position(), -GetObject().Up()};
	for (const Hit &hit : CastRayThrough(down, 1u << GetObject().GetLayer())) {
		if (hit.distance > rayLength)
			break;
		if (car && hit.object->IsBelow(car->GetObject()))
			continue;
		isGrounded = true;
		suspensionDistance = hit.distance;
		for (const GroundTag &known : groundTags)
			if (known.tag == Tag::Of(*hit.object))
				OnWhat = known.kind;
		return;
	}
	OnWhat = OnSky;
}

void Wheel::PlaceModel()
{
	if (!wheelModel)
		return;
	const float down = isGrounded ? suspensionDistance - wheelCollider->radius
								  : wheelCollider->radius - wheelCollider->suspensionDistance - wheelCollider->centre.y;
	wheelModel->SetPosition(GetObject().Position() - Vec3(0, down, 0));
}

void Wheel::ShowEffect()
{
	if (!visible || !isGrounded || !(isBrake || isSkid))
		return EndSkidTrail();
	if (!wheelTrail)
		wheelTrail = AddChild(GetObject(), skidTrail);
}

void Wheel::EndSkidTrail()
{
	LeaveBehind(wheelTrail, 10);
	if (brakeSound)
		Destroy(brakeSound->GetObject());
}

void Wheel::ShowGroundTrail()
{
	if (!visible)
		return EndGroundTrail();
	if (OnWhat == std::exchange(OnWhat_Old, OnWhat))
		return;
	EndGroundTrail();
	const Ref<Object> trail = OnWhat == OnDesert ? desertTrail : OnWhat == OnLawn ? lawnTrail : nullptr;
	nowTrail = AddChild(GetObject(), trail);
	if (nowTrail)
		nowTrail->SetRotation(trail->Rotation());
}

void Wheel::EndGroundTrail()
{
	LeaveBehind(nowTrail, 1);
}

void Wheel::UpdateWheel(bool isBraking, float currentVelocity, float currentSteerAngle)
{
	const float speed = std::abs(currentVelocity);
	if (speed > 50 && currentSteerAngle == 0) {
		skidActiveTime = Time::Game();
		isSkid = false;
	} else if (speed > 50 && isGrounded && Time::Game() - skidActiveTime > 0.25) {
		isSkid = true;
	}
	if (speed < 30 || currentSteerAngle == 0 || !isGrounded)
		isSkid = false;
	isBrake = isBraking;
}

void Wheel::BeDestroy()
{
	EndSkidTrail();
}

bool Wheel::IsGrounded()
{
	return isGrounded = wheelCollider->IsGrounded();
}
