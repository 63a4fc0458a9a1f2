#include "engine/TimedCalls.h"

#include "engine/Component.h"
#include "engine/Guard.h"
#include "engine/Time.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace {
struct PendingCall {
	Ref<Component> component;
	timedCalls::Call call = nullptr; // null: this place is free
	double due = 0;
	float interval = 0;
	unsigned number = 0; // counts the calls in the order of adding
	int next = -1;       // the next call of the same component, or the next free place
	bool isRunning = false;
};
struct Turn {
	double due;
	unsigned number;
	int place;
};
bool IsLater(const Turn &one, const Turn &other)
{
	return one.due != other.due ? one.due > other.due : one.number > other.number;
}

std::vector<PendingCall> calls;
std::vector<Turn> turns; // a heap with the next call on top; a cancelled one stays until its turn
std::vector<Turn> dueNow;
int firstFree = -1;
unsigned lastNumber = 0;

void Enqueue(int place)
{
	turns.push_back({calls[place].due, calls[place].number, place});
	std::push_heap(turns.begin(), turns.end(), IsLater);
}

void Free(int place)
{
	calls[place] = PendingCall();
	calls[place].next = firstFree;
	firstFree = place;
}
}

struct TimedCallList {
	static int &FirstOf(Component &component) { return component.mFirstTimedCall; }
	static int FirstOf(const Component &component) { return component.mFirstTimedCall; }

	static void Unlink(Component &component, int place)
	{
		int *link = &FirstOf(component);
		while (*link != place)
			link = &calls[*link].next;
		*link = calls[place].next;
	}
};

void timedCalls::Add(Component &component, Call call, float delay, float interval)
{
	if (component.IsExpired())
		return;
	int place = firstFree;
	if (place < 0) {
		place = calls.size();
		calls.emplace_back();
	} else {
		firstFree = calls[place].next;
	}
	int &first = TimedCallList::FirstOf(component);
	calls[place] = {component, call, Time::Game() + std::max(delay, 0.0f), interval, ++lastNumber, first};
	first = place;
	Enqueue(place);
}

void timedCalls::Cancel(Component &component, Call call)
{
	int place = TimedCallList::FirstOf(component);
	while (place >= 0) {
		int next = calls[place].next;
		if (!call || calls[place].call == call) {
			TimedCallList::Unlink(component, place);
			Free(place);
		}
		place = next;
	}
}

bool timedCalls::IsPending(const Component &component, Call call)
{
	for (int place = TimedCallList::FirstOf(component); place >= 0; place = calls[place].next)
		if (!calls[place].isRunning && (!call || calls[place].call == call))
			return true;
	return false;
}

void timedCalls::RunDue()
{
	dueNow.clear();
	while (!turns.empty() && turns.front().due <= Time::Game()) {
		std::pop_heap(turns.begin(), turns.end(), IsLater);
		dueNow.push_back(turns.back());
		turns.pop_back();
	}
	for (std::size_t i = 0; i < dueNow.size(); i++) {
		Turn turn = dueNow[i];
		auto isStillThere = [turn] { return calls[turn.place].call && calls[turn.place].number == turn.number; };
		if (!isStillThere())
			continue;
		Ref<Component> component = calls[turn.place].component;
		Call call = calls[turn.place].call;
		calls[turn.place].isRunning = calls[turn.place].interval <= 0;
		Guard(component.Get(), "a timed call", [&] { call(*component); });
		if (!isStillThere())
			continue;
		if (calls[turn.place].interval > 0) {
			// Repetitions that were missed are dropped; the next one keeps the rhythm.
			PendingCall &again = calls[turn.place];
			double missed = std::floor((Time::Game() - again.due) / again.interval);
			again.due += (missed + 1) * again.interval;
			Enqueue(turn.place);
		} else {
			TimedCallList::Unlink(*component, turn.place);
			Free(turn.place);
		}
	}
}

void timedCalls::Clear()
{
	calls.clear();
	turns.clear();
	firstFree = -1;
}
