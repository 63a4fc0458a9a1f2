// A failure ends the callback in which it happens, and the game goes on (see Guard.h). Here it makes the test fail,
// unless its text ends with "on purpose", or the test has a CallbacksMayFail. Tests can still read the log themselves.

#include "engine/Log.h"
#include "support/CallbacksMayFail.h"

#include <gtest/gtest.h>

#include <iostream>
#include <optional>

namespace {
// Whether a line of the log tells of a failure in a callback, or in a listener to the server's answers.
bool IsFailure(std::string_view line)
{
	return (line.find(" failed in ") != line.npos && !line.ends_with("on purpose")) ||
		   line.starts_with("unPackMessage");
}

void Hear(LogLevel level, std::string_view line)
{
	std::cerr << (level == LogLevel::Error ? "error: " : "") << line << std::endl;
	if (!CallbacksMayFail::count && IsFailure(line))
		ADD_FAILURE() << line;
}

class FailedCallbacks : public testing::EmptyTestEventListener {
	void OnTestProgramStart(const testing::UnitTest &) override { mListener.emplace(Hear); }
	void OnTestProgramEnd(const testing::UnitTest &) override { mListener.reset(); }

	std::optional<LogListener> mListener;
};

[[maybe_unused]] const bool isListening = [] {
	testing::UnitTest::GetInstance()->listeners().Append(new FailedCallbacks);
	return true;
}();
}
