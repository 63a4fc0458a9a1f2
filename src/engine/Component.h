#pragma once

#include "engine/Description.h"
#include "engine/TimedCalls.h"

class Object;
struct DrawContext;

// One piece of behaviour of a scene object. A class derives from this, says what happens at the moments below, and
// makes its fields and operations known by name (see Description.h). Components are made by Object::Add, by copying a
// template, and by loading a scene; never by hand.
class Component : public Referable {
public:
	Component() noexcept;
	~Component() override;

	Object &GetObject() const { return *mObject; }
	virtual const Description &GetDescription() const = 0;

	// A disabled component has no frame callbacks; its handlers and timed calls go on.
	void SetEnabled(bool isEnabled);
	bool IsEnabled() const { return mIsEnabled; }
	// Whether the component is enabled and alive, and its object active.
	bool IsRunning() const { return mIsRunning; }

	// Calls an operation of this component once after some seconds of game time, in the step for timed calls and never
	// inside this call. The same operation may be pending several times. The calls go on while the component is
	// disabled, and end when it is destroyed.
	template <auto Operation>
	void CallLater(float seconds)
	{
		timedCalls::Add(*this, &timedCalls::Run<Operation>, seconds, 0);
	}
	// Calls the operation again and again: first after `delay`, then every `interval` seconds, at most once a frame.
	template <auto Operation>
	void CallEvery(float delay, float interval)
	{
		timedCalls::Add(*this, &timedCalls::Run<Operation>, delay, interval);
	}
	template <auto Operation>
	void CancelCalls()
	{
		timedCalls::Cancel(*this, &timedCalls::Run<Operation>);
	}
	template <auto Operation>
	bool IsCallPending() const
	{
		return timedCalls::IsPending(*this, &timedCalls::Run<Operation>);
	}
	void CancelAllCalls() { timedCalls::Cancel(*this, nullptr); }
	bool IsAnyCallPending() const { return timedCalls::IsPending(*this, nullptr); }

protected:
	// Callbacks. An exception ends the callback in which it is thrown, and is logged; other callbacks are still called.

	// Called once, inside the call that makes the component or, on an inactive object, inside the one that first
	// activates the object. All objects that are copied together exist by then, but values that the caller sets
	// afterwards are not there yet.
	virtual void OnCreated() {}
	// Called at each change of IsRunning, inside the call that causes it.
	virtual void OnEnabled() {}
	virtual void OnDisabled() {}
	// Called once, before the first of the next four callbacks. A component that is made in the middle of a frame is
	// drawn in that frame already, and starts in the next one.
	virtual void OnStart() {}
	virtual void OnFrame() {}
	virtual void OnFixedStep() {}
	// Called after the timed calls, for what moves by itself: tweens, animations, particles.
	virtual void OnAnimate() {}
	// Called after everything else has moved.
	virtual void OnLate() {}
	// Called while a camera collects what it shows, see DrawContext.h. OnDrawBelow may change the context for this
	// object and everything below it; OnDraw adds what this component shows. Neither changes the scene.
	virtual void OnDrawBelow(DrawContext &context) { (void)context; }
	virtual void OnDraw(const DrawContext &context) { (void)context; }
	// Called once, and only if OnCreated has been called. The other components of the object can still be read.
	virtual void OnDestroyed() {}
	// Called when the application goes to the background or comes back, and when it loses or gains the focus.
	virtual void OnPause(bool isPaused) { (void)isPaused; }
	virtual void OnFocus(bool hasFocus) { (void)hasFocus; }

private:
	friend class Object;
	friend struct Trees;
	friend struct CallbackList;
	friend struct TimedCallList;
	friend struct DrawWalk;

	void SetRunning(bool isRunning);
	void Register();
	void Unregister();

	Object *mObject = nullptr;
	Component *mPreviousLiving = nullptr;
	Component *mNextLiving = nullptr;
	int mFirstTimedCall = -1;
	bool mIsEnabled = true;
	bool mIsRegistered = false;
	bool mIsCreated = false;
	bool mIsRunning = false;
	bool mIsStarted = false;
	bool mIsLeaving = false; // its last callbacks have begun, and it does not run again
	bool mIsDestroyed = false;
	bool mIsMarked = false;           // will be destroyed at the end of the frame
	int mPlace[4] = {-1, -1, -1, -1}; // its index in each list of CallbackList
};

// Call an operation by its name, for callers that only have the name, such as animation clips and ChannelHost. Both
// throw when the component has no such operation, and CallLater also when it takes arguments.
void CallLater(Component &component, std::string_view operation, float seconds);
Value CallByName(Component &component, std::string_view operation, std::span<const Value> arguments = {});
