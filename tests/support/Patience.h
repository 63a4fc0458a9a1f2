#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

// Takes steps until a condition is met. A test that would wait for ever fails after ten seconds.
template <class Step, class Condition>
void StepUntil(Step step, Condition isMet)
{
	auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
	while (!isMet()) {
		ASSERT_LT(std::chrono::steady_clock::now(), end) << "waited in vain";
		step();
		std::this_thread::sleep_for(std::chrono::microseconds(50)); // lets other threads run
	}
}
