// A failure ends the callback in which it happens, and the game goes on (see Guard.h). The test does not: it has
// failed, unless the failure says that it is "on purpose", or CallbacksMayFail. Tests that read the log themselves do
// so beside this.

#include "engine/Log.h"
#include "support/CallbacksMayFail.h"

#include <gtest/gtest.h>

#include <iostream>
#include <optional>

namespace {
// Of a callback, and of somebody who hears an answer of the server.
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
