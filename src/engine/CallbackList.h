#pragma once

#include <vector>

class Component;

// The running components that have a callback of the frame loop. They are called in the order in which they were added;
// the list may change meanwhile.
struct CallbackList {
	enum Kind { Frame, FixedStep, Animate, Late, Kinds };

	static void Add(Component &component);
	static void Remove(Component &component);
	static void Call(Kind kind);
	static void Clear();
};
