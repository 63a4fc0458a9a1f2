#pragma once

#include "engine/Ref.h"

#include <concepts>
#include <coroutine>

class Component;

// Work that is spread over several frames, written as one function of a component:
//
//     Routine UILogo::ShowSteps()
//     {
//         ShowFirst();                    // runs inside the call
//         co_await NextFrame();
//         ShowSecond();
//         co_await Seconds(2);            // of game time
//         co_await Until([this] { return mAnswer.IsDone(); });
//     }
//
// A call of the function starts the routine. The routine belongs to the component and ends with it; a free function
// takes the owner as its first parameter. The returned object can stop the routine, and may be dropped.
class Routine {
public:
	struct promise_type;
	struct State;

	Routine() = default;

	void Stop();
	bool IsRunning() const { return bool(mState); }

private:
	AnyRef mState;
};

void StopRoutines(Component &owner);

// What a routine is waiting for.
struct RoutineWait {
	int frame = 0;  // not before this frame
	double due = 0; // not before this moment of game time
	bool isForFrameEnd = false;
	bool (*isReady)(void *) = nullptr;
	void *condition = nullptr;

	bool await_ready() const { return false; }
	void await_suspend(std::coroutine_handle<Routine::promise_type> routine);
	void await_resume() const {}
};

RoutineWait NextFrame();
RoutineWait Seconds(float seconds);
// Waits until everything of this frame has been drawn.
RoutineWait EndOfFrame();

// Waits until the condition holds. It is tested once a frame.
template <std::predicate Condition>
struct Until : RoutineWait {
	explicit Until(Condition condition) : condition(std::move(condition)) {}
	bool await_ready() { return condition(); }
	void await_suspend(std::coroutine_handle<Routine::promise_type> routine)
	{
		RoutineWait::condition = &condition;
		isReady = [](void *condition) { return bool((*static_cast<Condition *>(condition))()); };
		RoutineWait::await_suspend(routine);
	}

	Condition condition;
};

struct Routine::promise_type {
	// Receives the arguments of the call that starts the routine; a member function's own object comes first.
	template <class... Args>
	explicit promise_type(Args &&...args) : promise_type(OwnerAmong(args...))
	{
	}
	~promise_type();

	Routine get_return_object();
	std::suspend_never initial_suspend() const noexcept { return {}; }
	std::suspend_never final_suspend() const noexcept { return {}; }
	void return_void() const {}
	void unhandled_exception();

	State *state = nullptr;

private:
	explicit promise_type(Component *owner);

	// Returns the first component among the arguments. When the routine is a lambda, the lambda itself comes before it.
	template <class First, class... Others>
	static Component *OwnerAmong(First &first, Others &...others)
	{
		if constexpr (std::derived_from<std::remove_cvref_t<First>, Referable>)
			return const_cast<std::remove_cvref_t<First> *>(&first);
		else
			return OwnerAmong(others...);
	}
};

namespace routines {
// Resumes the routines whose wait is over. The frame loop calls this after the timed calls and, with isFrameEnd, after
// drawing.
void RunDue(bool isFrameEnd = false);
void Clear();
}
