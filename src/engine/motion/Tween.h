#pragma once

#include "engine/Binding.h"
#include "engine/Handler.h"
#include "engine/World.h"
#include "engine/motion/Curve.h"

#include <concepts>
#include <vector>

enum class TweenStyle { Once, Loop, BackAndForth };
template <>
struct EnumNames<TweenStyle> {
	static constexpr std::string_view names[] = {"once", "loop", "back-and-forth"};
};

enum class TweenMethod { Linear, EaseIn, EaseOut, EaseInOut };
template <>
struct EnumNames<TweenMethod> {
	static constexpr std::string_view names[] = {"linear", "ease-in", "ease-out", "ease-in-out"};
};

// Changes something about its object little by little: its position, size, rotation or colour. This is what all kinds
// have in common; Tweens.h has the kinds. A tween that is enabled is running. It pauses while its object is inactive;
// only its delay goes on. It runs by real time, even while the game is paused.
//
//     auto &tween = icon.GetOrAdd<ScaleTween>();
//     tween.to = Vec3(2);
//     tween.duration = 0.5f;
//     tween.Restart();
class Tween : public Component {
public:
	float duration = 1; // seconds from the start to the end; 0: the end at once
	float delay = 0;    // seconds from the call that plays it until it changes anything
	TweenStyle style = TweenStyle::Once;
	TweenMethod method = TweenMethod::Linear;
	Curve curve; // applied after the method; an empty one changes nothing

	// Run the tween from where it is, to its end or back to its start.
	void PlayForward() { Play(true); }
	void PlayReverse() { Play(false); }
	// Puts the start value in place at once. A running tween restarts.
	void ResetToStart();
	// Plays from the start to the end.
	void Restart();
	// For a tween that loops: runs it as long as it is wanted, and then gives the object the start value again.
	void RunWhile(bool isWanted);

	// Called whenever a tween that runs once has come to the end of its way. It is disabled by then, and the handler
	// may start it again. SetFinishHandler and ClearFinishHandlers also drop the handlers that the template names.
	void SetFinishHandler(Handler<> handler);
	void AddFinishHandler(Handler<> handler) { mHandlers.Add(std::move(handler)); }
	void ClearFinishHandlers();

	// Take the value that the object has now as the start or the end.
	virtual void SetStartToCurrentValue() {}
	virtual void SetEndToCurrentValue() {}
	// Give the object the value of the start or the end.
	virtual void SetCurrentValueToStart() { OnUpdate(0, false); }
	virtual void SetCurrentValueToEnd() { OnUpdate(1, false); }

protected:
	// Sets the value of this kind of tween. The factor goes from 0 to 1, and beyond where the curve does.
	virtual void OnUpdate(float factor, bool isFinished) = 0;

	void OnEnabled() override;
	void OnDisabled() override;
	void OnAnimate() override;

private:
	void Play(bool isForward);
	void Advance(float seconds);
	void Write(bool isFinished);
	void Finish();

	float mWay = 0; // where the tween is: 0 at the start, 1 at the end
	bool mIsForward = true;
	bool mIsWaiting = true;  // whether its delay has not passed yet
	double mPlayedUpTo = -1; // in real time; below 0 while nothing has started the tween
	std::vector<Binding> finished;
	Multicast<> mHandlers;

	DESCRIBED(Tween, Component)
};

// Destroys a tween in this call, not at the end of the frame. Its object keeps the value that it has then.
template <std::derived_from<Tween> Kind>
void Destroy(Ref<Kind> tween)
{
	DestroyNow(Ref<Component>(tween));
}
template <std::derived_from<Tween> Kind>
void Destroy(Kind &tween)
{
	DestroyNow(Ref<Component>(tween));
}
