#include "engine/Log.h"

#include <cstdio>
#include <mutex>

namespace {
std::mutex mutex;
std::function<void(LogLevel, std::string_view)> listener;

void Write(LogLevel level, std::string_view text)
{
	std::lock_guard lock(mutex);
	if (listener) {
		listener(level, text);
		return;
	}
	const char *mark = level == LogLevel::Error ? "error: " : level == LogLevel::Warning ? "warning: " : "";
	std::fprintf(stderr, "%s%.*s\n", mark, int(text.size()), text.data());
}
}

void LogInfo(std::string_view text)
{
	Write(LogLevel::Info, text);
}

void LogWarning(std::string_view text)
{
	Write(LogLevel::Warning, text);
}

void LogError(std::string_view text)
{
	Write(LogLevel::Error, text);
}

void SetLogListener(std::function<void(LogLevel, std::string_view)> newListener)
{
	std::lock_guard lock(mutex);
	listener = std::move(newListener);
}
