#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Handler.h"
#include "engine/Math.h"
#include "engine/motion/Tweens.h"

#include <array>
#include <vector>

// Makes things fly along curves: coins into their counter, rewards into the bag, elements onto the board. Each thing
// has one flight; a new one replaces the old. The thing appears when its flight begins. Flights run in real time.
class TraMoveTween : public QVMonoSignleton<TraMoveTween> {
public:
	// Called at the end of a flight, even of one that was stopped or replaced, with the thing that flew. Not called
	// when the thing has been destroyed.
	using TweenFinish = Handler<Object &>;

	// Moves a thing along a random curve that bends towards the middle of the screen; `start` and `end` are world
	// positions. The thing first grows to the local scale `size` or, with `isScaleAnimation`, doubles its size on the
	// way and ends 1 + `size` times as large as it was.
	static void GenerateCurveMoveTask(Object &tra, TweenFinish finishEvent, bool isScaleAnimation, Vec3 start,
		float time, float delay, Vec3 end, float size);
	// Moves a thing along a random arc: it rises from the ground and comes down at `end`.
	static void GenerateDropMoveTask(Object &tra, Vec3 start, Vec3 end, float time, TweenFinish finishEvent);
	static void GenerateCurveMoveTask(
		Object &tra, const std::array<Vec3, 4> &points, float time, float delay, TweenFinish finishEvent);
	static void RemoveMoveTask(const Object &tra);

	// Moves a thing in a straight line within its parent. Returns the tween, which the caller may still change.
	static PositionTween &GenerateTweenPosTask(
		Object &tra, Vec3 startPoint, Vec3 endPoint, TweenStyle style, Handler<> finishEvent, float f);
	// Runs any tween from its start in `f` seconds. The handler replaces all earlier ones; an empty handler leaves
	// them.
	static void GenerateTweenTask(Tween &tween, TweenStyle style, Handler<> finishEvent, float f);

protected:
	void OnFrame() override;

private:
	struct MoveTask {
		Ref<Object> tra;
		std::array<Vec3, 4> points;
		float totalTime;
		float delay;
		TweenFinish finishEvent;
		float time = 0;
	};
	// Moves the thing on by one frame. Returns false when the flight is over.
	static bool Step(MoveTask &task);
	static void TellEnd(const MoveTask &task);

	std::vector<MoveTask> mMoveTask;

	DESCRIBED(TraMoveTween, Component)
};
