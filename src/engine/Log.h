#pragma once

#include <functional>
#include <string>
#include <string_view>

// The program's log. Any thread may write; a line goes to the standard error stream, or to the listener that a test
// has set. Secrets never go in here: no tokens, no passwords, no user id that serves as a login.
enum class LogLevel { Info, Warning, Error };

void LogInfo(std::string_view text);
void LogWarning(std::string_view text);
void LogError(std::string_view text);

// Takes the place of the standard error stream; an empty function brings it back. It may be called on any thread.
void SetLogListener(std::function<void(LogLevel, std::string_view)> listener);
