#pragma once

class Component;

// Carries the routines (see engine/Routine.h) of code that is no component itself. They go on from scene to scene:
//
//     Routine OpenAll(Component &runner);
//     OpenAll(Coroutiner::Runner());
class Coroutiner {
public:
	static Component &Runner();
	// Ends all routines that it carries, at once. Those that start from now on are not touched.
	static void ClearCoroutine();
};
