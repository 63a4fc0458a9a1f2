#pragma once

// As long as it lives, a failure inside a callback does not fail the test (see FailedCallbacks.cpp): the test itself
// brings what cannot go well.
struct CallbacksMayFail {
	CallbacksMayFail() { count++; }
	~CallbacksMayFail() { count--; }
	CallbacksMayFail(const CallbacksMayFail &) = delete;

	inline static int count = 0;
};
