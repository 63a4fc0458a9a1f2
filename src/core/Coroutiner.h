#pragma once

class Component;

// Owns the routines (see engine/Routine.h) of code that is not a component. They continue when the scene changes:
//
//     Routine OpenAll(Component &runner);
//     OpenAll(Coroutiner::Runner());
class Coroutiner {
public:
	static Component &Runner();
	// Ends all current routines of the runner at once. It can take new ones right away.
	static void ClearCoroutine();
};
