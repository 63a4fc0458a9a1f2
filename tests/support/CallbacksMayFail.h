#pragma once

// While this object lives, a failure inside a callback does not fail the test (see FailedCallbacks.cpp), as the test
// causes it on purpose.
struct CallbacksMayFail {
	CallbacksMayFail() { count++; }
	~CallbacksMayFail() { count--; }
	CallbacksMayFail(const CallbacksMayFail &) = delete;

	inline static int count = 0;
};
