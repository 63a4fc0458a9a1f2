#pragma once

#include <vector>

class Component;

// The components that have one of the callbacks of the frame loop and are running. They are called in the order in
// which they came in; the list may change while it is called.
struct CallbackList {
	enum Kind { Frame, FixedStep, Animate, Late, Kinds };

	static void Add(Component &component);
	static void Remove(Component &component);
	static void Call(Kind kind);
	static void Clear();
};
