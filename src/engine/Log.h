#pragma once

#include <functional>
#include <string>
#include <string_view>

// The program's log. Any thread may write; a line goes to the standard error stream, or to those who listen. Secrets
// never go in here: no tokens, no passwords, no user id that serves as a login.
enum class LogLevel { Info, Warning, Error };

void LogInfo(std::string_view text);
void LogWarning(std::string_view text);
void LogError(std::string_view text);

// Receives every line of the log while this object lives, including those of other threads. Several listeners may
// exist; as long as there is one, nothing goes to the standard error stream.
class LogListener {
public:
	using Function = std::function<void(LogLevel, std::string_view)>;
	explicit LogListener(Function hear);
	~LogListener();
	LogListener(const LogListener &) = delete;

private:
	const Function mHear;
};
