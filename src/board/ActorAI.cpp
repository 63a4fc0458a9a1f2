#include "board/ActorAI.h"

#include "engine/Object.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/motion/Tweens.h"
#include "ui/TraMoveTween.h"

#include <algorithm>
#include <cmath>

DESCRIBE(ActorAI, IsClicked, IsOnDrag, SyncDragPosition, BezierMoveToTarget, Disappear, PauseAI, RestartAI)

namespace {
constexpr float ArrivalDistance = 0.1f;
constexpr float VanishTime = 0.5f;

Vec3 Above(Vec3 ground)
{
	return {ground.x, 3.5f - 0.001f * ground.z, ground.z};
}
}

void ActorAI::RestartAI()
{
	m_pauseAI = false;
	ResetTree();
}

void ActorAI::SetPlace(Vec3 ground)
{
	GetObject().SetLocalPosition(Above(ground));
}

void ActorAI::OnFrame()
{
	Act();
	SetPlace(GetObject().LocalPosition());
}

void ActorAI::FlyTo(Vec3 ground, float seconds)
{
	const Vec3 start = Above(GetObject().LocalPosition()), end = Above(ground);
	const Vec3 way(end.x - start.x, 0, end.z - start.z);
	const float length = glm::length(way);
	const float angle = length > 0 ? std::acos(std::clamp(way.x / length, -1.0f, 1.0f)) : 0;
	Vec3 side = Vec3(-std::sin(angle), 0, std::cos(angle)) * length;
	if (RandomInt(0, 2) == 0)
		side = -side;
	auto aside = [&] { return side * (RandomInt(20, 60) / 100.0f); };
	const Vec3 begin = start + aside();
	TraMoveTween::GenerateCurveMoveTask(
		GetObject(), {start, begin, end + aside(), end}, seconds, 0, Bind<&ActorAI::OnArrived>(this));
	mIsFlying = true; // set last: if the call above ends an older flight, OnArrived resets it
}

BehaviourStatus ActorAI::BezierMoveToTarget() const
{
	return mIsFlying ? BehaviourStatus::Running : BehaviourStatus::Success;
}

BehaviourStatus ActorAI::StepTo(Vec3 ground, float speed)
{
	const Vec3 here = GetObject().LocalPosition();
	const Vec3 way(ground.x - here.x, 0, ground.z - here.z);
	const float distance = glm::length(way);
	if (distance <= ArrivalDistance)
		return BehaviourStatus::Success;
	GetObject().SetLocalPosition(here + way * std::min(1.0f, speed * Time::Delta() / distance));
	return BehaviourStatus::Running;
}

void ActorAI::Disappear()
{
	PauseAI();
	auto &shrinking = GetObject().GetOrAdd<ScaleTween>();
	shrinking.from = GetObject().LocalScale();
	shrinking.to = Vec3(0.01f);
	shrinking.duration = VanishTime;
	shrinking.Restart();
	DestroyLater(GetObject(), VanishTime);
}
