// A failure ends the callback in which it happens, and the game goes on (see Guard.h). The test does not: it has
// failed, unless the failure says that it is "on purpose", or the test listens to the log itself.

#include "engine/Log.h"

#include <gtest/gtest.h>

#include <iostream>

namespace {
// Of a callback, and of somebody who hears an answer of the server.
bool IsFailure(std::string_view line)
{
	return (line.find(" failed in ") != line.npos && !line.ends_with("on purpose")) ||
		   line.starts_with("unPackMessage");
}

class FailedCallbacks : public testing::EmptyTestEventListener {
	void OnTestStart(const testing::TestInfo &) override
	{
		SetLogListener([](LogLevel level, std::string_view line) {
			std::cerr << (level == LogLevel::Error ? "error: " : "") << line << std::endl;
			if (IsFailure(line))
				ADD_FAILURE() << line;
		});
	}
	void OnTestEnd(const testing::TestInfo &) override { SetLogListener({}); }
};

[[maybe_unused]] const bool isListening = [] {
	testing::UnitTest::GetInstance()->listeners().Append(new FailedCallbacks);
	return true;
}();
}
