#include "engine/Routine.h"

#include "engine/Component.h"
#include "engine/Guard.h"
#include "engine/Time.h"

#include <algorithm>
#include <utility>
#include <vector>

// The state of a routine, to which a Routine object refers. It lives from the start call to the end of the routine.
struct Routine::State : Referable {
	std::coroutine_handle<promise_type> routine; // empty until the routine waits for the first time
	Ref<Component> owner;
	RoutineWait wait;
	bool isRunning = true;
	bool isStopped = false;
};

namespace {
// All routines in the order of starting. Those that have ended stay in the list until RunDue has gone through it.
std::vector<Owned<Routine::State>> &States()
{
	static auto &states = *new std::vector<Owned<Routine::State>>();
	return states;
}

void End(Routine::State &state)
{
	state.isStopped = true;
	state.Expire();
	// A routine that is running goes on to its next wait, and is destroyed there.
	if (!state.isRunning && state.routine)
		std::exchange(state.routine, {}).destroy();
}
}

Routine::promise_type::promise_type(Component *owner)
{
	States().push_back(MakeOwned<State>());
	state = States().back().get();
	state->owner = owner;
	// Code may go on for a little after its owner has been destroyed; what it begins then ends at its first wait.
	if (owner->IsExpired())
		End(*state);
}

Routine::promise_type::~promise_type()
{
	state->routine = {};
	state->isStopped = true;
	state->Expire();
}

Routine Routine::promise_type::get_return_object()
{
	Routine routine;
	routine.mState = AnyRef(state);
	return routine;
}

void Routine::promise_type::unhandled_exception()
{
	Guard(state->owner.Get(), "a routine", [] { throw; });
}

void Routine::Stop()
{
	if (auto *state = static_cast<State *>(mState.Find()))
		End(*state);
}

void StopRoutines(Component &owner)
{
	for (std::size_t i = 0; i < States().size(); i++)
		if (States()[i]->owner == Ref<Component>(owner))
			End(*States()[i]);
}

void RoutineWait::await_suspend(std::coroutine_handle<Routine::promise_type> routine)
{
	Routine::State &state = *routine.promise().state;
	state.routine = routine;
	state.wait = *this;
	state.wait.frame = std::max(frame, Time::Frame());
	state.isRunning = false;
}

RoutineWait NextFrame()
{
	return {.frame = Time::Frame() + 1};
}

RoutineWait Seconds(float seconds)
{
	return {.due = Time::Game() + seconds};
}

RoutineWait EndOfFrame()
{
	return {.isForFrameEnd = true};
}

void routines::RunDue(bool isFrameEnd)
{
	const std::size_t count = States().size();
	for (std::size_t i = 0; i < count; i++) {
		Routine::State &state = *States()[i];
		if (state.isStopped) {
			End(state);
			continue;
		}
		const RoutineWait &wait = state.wait;
		if (state.isRunning || wait.isForFrameEnd != isFrameEnd || wait.frame > Time::Frame() ||
			wait.due > Time::Game())
			continue;
		bool isReady = true;
		Guard(state.owner.Get(), "the condition of a routine",
			[&] { isReady = !wait.isReady || wait.isReady(wait.condition); });
		if (!isReady || state.isStopped)
			continue;
		state.isRunning = true;
		state.routine.resume();
	}
	std::erase_if(States(), [](const auto &state) { return state->isStopped && !state->routine; });
}

void routines::Clear()
{
	for (std::size_t i = 0; i < States().size(); i++)
		End(*States()[i]);
	States().clear();
}
