#pragma once

class Component;

// Delayed calls of components, see Component::CallLater.
namespace timedCalls {
using Call = void (*)(Component &);

template <auto Operation>
struct Target;
template <class Class, class Result, Result (Class::*Operation)()>
struct Target<Operation> {
	static void Run(Component &component) { (static_cast<Class &>(component).*Operation)(); }
};
template <auto Operation>
void Run(Component &component)
{
	Target<Operation>::Run(component);
}

void Add(Component &component, Call call, float delay, float interval);
// A null call stands for all calls of the component.
void Cancel(Component &component, Call call);
bool IsPending(const Component &component, Call call);

// Makes the calls that are due; called by the frame loop. A call that is added meanwhile waits for the next frame.
void RunDue();
void Clear();
}
