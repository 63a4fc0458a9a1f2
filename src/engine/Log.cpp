#include "engine/Log.h"

#include <cstdio>
#include <mutex>
#include <vector>

namespace {
std::mutex logLock;
std::vector<const LogListener::Function *> listeners;

void WriteLine(LogLevel level, std::string_view text)
{
	std::lock_guard lock(logLock);
	for (const LogListener::Function *hear : listeners)
		(*hear)(level, text);
	if (!listeners.empty())
		return;
	const char *mark = level == LogLevel::Error ? "error: " : level == LogLevel::Warning ? "warning: " : "";
	std::fprintf(stderr, "%s%.*s\n", mark, int(text.size()), text.data());
}
}

void LogInfo(std::string_view text)
{
	WriteLine(LogLevel::Info, text);
}

void LogWarning(std::string_view text)
{
	WriteLine(LogLevel::Warning, text);
}

void LogError(std::string_view text)
{
	WriteLine(LogLevel::Error, text);
}

LogListener::LogListener(Function hear) : mHear(std::move(hear))
{
	std::lock_guard lock(logLock);
	listeners.push_back(&mHear);
}

LogListener::~LogListener()
{
	std::lock_guard lock(logLock);
	std::erase(listeners, &mHear);
}
