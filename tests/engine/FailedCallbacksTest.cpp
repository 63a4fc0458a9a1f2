#include "engine/Guard.h"
#include "engine/Log.h"

#include <gtest/gtest-spi.h>
#include <gtest/gtest.h>

#include <stdexcept>

// All tests rely on tests/support/FailedCallbacks.cpp, which turns a failed callback into a failed test.
TEST(FailedCallbacks, FailTheirTestUnlessItIsOnPurpose)
{
	const LogListener alsoListening([](LogLevel, std::string_view) {});
	EXPECT_NONFATAL_FAILURE(Guard(nullptr, "a test", [] { throw std::runtime_error("unforeseen"); }), "unforeseen");
	Guard(nullptr, "a test", [] { throw std::runtime_error("on purpose"); });
}
