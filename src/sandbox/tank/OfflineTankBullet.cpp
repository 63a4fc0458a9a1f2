#include "sandbox/tank/OfflineTankBullet.h"

#include "core/Coroutiner.h"
#include "engine/Routine.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/input/Collider.h"
#include "engine/motion/ParticleSystem.h"
#include "sandbox/View.h"
#include "sandbox/tank/BrickContact.h"

#include <cmath>
#include <limits>

DESCRIBE(OfflineTankBullet, mBomb, mSpeed)

namespace {
constexpr float BeyondTheScreen = 0.1f; // how far a shell may leave the screen, as a part of its size

Routine ReleaseBombEffect(Component &, Ref<Object> effect, float seconds)
{
	co_await Seconds(seconds);
	Destroy(effect);
}
}

void OfflineTankBullet::OnCreated()
{
	if (const Ref<SphereCollider> body = GetObject().GetBelow<SphereCollider>())
		mBulletRadius = body->Radius();
}

void OfflineTankBullet::EmitBullet(Quat rotation, Vec3 position)
{
	mReflectCount = 0;
	mEmit = true;
	mLastStep = Vec3(0);
	GetObject().SetRotation(rotation);
	GetObject().SetPosition(position);
}

float OfflineTankBullet::angle_360(Vec3 from, Vec3 to)
{
	const float angle =
		glm::degrees(std::acos(glm::clamp(glm::dot(glm::normalize(from), glm::normalize(to)), -1.f, 1.f)));
	return glm::cross(from, to).z > 0 ? angle : 360 - angle;
}

void OfflineTankBullet::OnFrame()
{
	if (!mEmit)
		return;
	if (const Ref<Collider> brick = FindContact()) {
		// A fast shell may have flown into the brick within one frame; then it bounces where it was before.
		if (brick->Nearest(GetObject().Position()) == GetObject().Position())
			GetObject().SetPosition(GetObject().Position() - mLastStep);
		const Vec3 contact = brick->Nearest(GetObject().Position());
		if (mReflectCount > 0) {
			GetObject().SetPosition(bricks::PushOut(GetObject().Position(), contact, mBulletRadius));
			return Burst();
		}
		Bounce(contact);
	}
	mLastStep = GetObject().Right() * (Time::Delta() * mSpeed);
	GetObject().SetPosition(GetObject().Position() + mLastStep);
	if (!view::Shows(GetObject().Position(), BeyondTheScreen))
		Destroy(GetObject());
}

// Returns the nearest brick that the shell touches, so that it bounces off a wall as a whole. Bricks that the shell
// flies away from do not count.
Ref<Collider> OfflineTankBullet::FindContact() const
{
	const Vec3 place = GetObject().Position();
	Ref<Collider> nearest;
	float shortest = std::numeric_limits<float>::max();
	for (const Ref<Collider> &brick : bricks::Touching(place, mBulletRadius)) {
		const Vec3 away = place - brick->Nearest(place);
		if (glm::dot(GetObject().Right(), away) > 0 || glm::length(away) >= shortest)
			continue;
		nearest = brick;
		shortest = glm::length(away);
	}
	return nearest;
}

void OfflineTankBullet::Bounce(Vec3 contact)
{
	mReflectCount = 1;
	const Vec3 place = GetObject().Position();
	GetObject().SetRotation(bricks::HeadingAlong(bricks::Reflect(GetObject().Right(), place, contact)));
	GetObject().SetPosition(bricks::PushOut(place, contact, mBulletRadius));
}

void OfflineTankBullet::Burst()
{
	if (const Ref<Object> bomb = CopyInactive(mBomb)) {
		bomb->SetPosition(GetObject().Position());
		bomb->SetActive(true);
		if (const Ref<ParticleSystem> particles = bomb->Get<ParticleSystem>()) {
			particles->Play();
			ReleaseBombEffect(Coroutiner::Runner(), bomb, 1);
		}
	}
	mEmit = false;
	Destroy(GetObject());
}
