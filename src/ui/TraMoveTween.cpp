#include "ui/TraMoveTween.h"

#include "core/Bezier.h"
#include "engine/Guard.h"
#include "engine/Object.h"
#include "engine/Random.h"
#include "engine/Time.h"

#include <algorithm>
#include <cmath>

DESCRIBE(TraMoveTween)

namespace {
// Returns the direction perpendicular to the way, towards the middle of the screen.
Vec3 SideOf(Vec3 start, Vec3 way)
{
	const float length = glm::length(way);
	const float angle = length > 0 ? std::acos(std::clamp(way.x / length, -1.0f, 1.0f)) : 0;
	const Vec3 side(-std::sin(angle), std::cos(angle), 0);
	return glm::length(start + side) > glm::length(start - side) ? -side : side;
}

void Grow(Object &tra, bool isScaleAnimation, float time, float delay, float size)
{
	auto &growth = tra.GetOrAdd<ScaleTween>();
	growth.delay = delay;
	growth.duration = isScaleAnimation ? time : 0.5f;
	growth.from = isScaleAnimation ? tra.LocalScale() : Vec3(0.3f * size);
	growth.to = isScaleAnimation ? tra.LocalScale() * 2.0f : Vec3(size);
	growth.curve = isScaleAnimation ? Curve{{0, 0}, {0.5f, 1}, {1, size}} : Curve();
	growth.Restart();
}
}

void TraMoveTween::GenerateCurveMoveTask(Object &tra, TweenFinish finishEvent, bool isScaleAnimation, Vec3 start,
	float time, float delay, Vec3 end, float size)
{
	const Vec3 way = end - start;
	const Vec3 side = SideOf(start, way) * glm::length(way);
	// The second control point lies near the middle of the screens, wherever the way begins. The first lies only so far
	// aside that nothing leaves the screens on its way.
	const std::array<Vec3, 4> points = {
		start, start + side * RandomFloat(0.2f, 0.5f), way * 0.2f + side * RandomFloat(0.2f, 0.5f), end};
	Grow(tra, isScaleAnimation, time, delay, size);
	GenerateCurveMoveTask(tra, points, time, delay, std::move(finishEvent));
}

void TraMoveTween::GenerateDropMoveTask(Object &tra, Vec3 start, Vec3 end, float time, TweenFinish finishEvent)
{
	const float length = glm::length(end - start);
	auto height = [&] { return Vec3(0, 0, length * RandomInt(20, 60) / 200.0f); };
	const Vec3 up = start + height();
	GenerateCurveMoveTask(tra, {start, up, end + height(), end}, time, 0, std::move(finishEvent));
}

void TraMoveTween::GenerateCurveMoveTask(
	Object &tra, const std::array<Vec3, 4> &points, float time, float delay, TweenFinish finishEvent)
{
	RemoveMoveTask(tra);
	GetInstance().mMoveTask.push_back({tra, points, time, delay, std::move(finishEvent)});
}

void TraMoveTween::RemoveMoveTask(const Object &tra)
{
	std::vector<MoveTask> &tasks = GetInstance().mMoveTask;
	const auto task = std::ranges::find_if(tasks, [&](const MoveTask &other) { return other.tra.Get() == &tra; });
	if (task == tasks.end())
		return;
	const MoveTask stopped = std::move(*task);
	tasks.erase(task);
	TellEnd(stopped);
}

void TraMoveTween::TellEnd(const MoveTask &task)
{
	if (task.tra)
		Guard(&GetInstance(), "the end of a flight", [&] { task.finishEvent(*task.tra); });
}

PositionTween &TraMoveTween::GenerateTweenPosTask(
	Object &tra, Vec3 startPoint, Vec3 endPoint, TweenStyle style, Handler<> finishEvent, float f)
{
	auto &tween = tra.GetOrAdd<PositionTween>();
	tween.from = startPoint;
	tween.to = endPoint;
	GenerateTweenTask(tween, style, std::move(finishEvent), f);
	return tween;
}

void TraMoveTween::GenerateTweenTask(Tween &tween, TweenStyle style, Handler<> finishEvent, float f)
{
	tween.duration = f;
	tween.style = style;
	if (finishEvent)
		tween.SetFinishHandler(std::move(finishEvent));
	tween.Restart();
}

// Reports the ends of flights after the loop, as the handlers may begin new flights.
void TraMoveTween::OnFrame()
{
	std::vector<MoveTask> landed;
	std::erase_if(mMoveTask, [&](MoveTask &task) {
		if (task.tra && Step(task))
			return false;
		landed.push_back(std::move(task));
		return true;
	});
	for (const MoveTask &task : landed)
		TellEnd(task);
}

bool TraMoveTween::Step(MoveTask &task)
{
	if (task.delay > 0) {
		task.delay -= Time::UnscaledDelta();
		return true;
	}
	task.time += Time::UnscaledDelta();
	const float way = task.totalTime > 0 ? task.time / task.totalTime : 1;
	task.tra->SetActive(true);
	task.tra->SetPosition(Bezier::GetPointAtTime(way, task.points));
	return way < 1;
}
