#include "engine/Log.h"

#include "engine/DateTime.h"
#include "engine/LogFile.h"

#include <execinfo.h>
#include <fcntl.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <filesystem>
#include <iterator>
#include <mutex>
#include <vector>

namespace {
// The longest log file, in bytes. When a failure comes in each frame, its first lines say enough.
constexpr long MostKept = 2'000'000;

std::mutex logLock;
std::vector<const LogListener::Function *> listeners;
int kept = -1; // the file descriptor of the log file, or -1

void KeepLine(const char *mark, std::string_view text)
{
	if (kept >= 0 && lseek(kept, 0, SEEK_END) < MostKept)
		dprintf(kept, "%s %s%.*s\n", DateTime::Now().ToText().c_str(), mark, int(text.size()), text.data());
}

void WriteLine(LogLevel level, std::string_view text)
{
	std::lock_guard lock(logLock);
	for (const LogListener::Function *hear : listeners)
		(*hear)(level, text);
	if (!listeners.empty())
		return;
	const char *mark = level == LogLevel::Error ? "error: " : level == LogLevel::Warning ? "warning: " : "";
	std::fprintf(stderr, "%s%.*s\n", mark, int(text.size()), text.data());
	KeepLine(mark, text);
}

// The signal handler: writes the stack trace to the log file, using only what a signal handler may call. Then the
// program ends as it would have without this handler.
void KeepCrash(int signal)
{
	constexpr std::string_view words = "crashed; its calls, the last one first:\n";
	void *calls[64];
	if (write(kept, words.data(), words.size()) > 0)
		backtrace_symbols_fd(calls, backtrace(calls, std::size(calls)), kept);
	std::raise(signal);
}

void HearCrashes()
{
	static char room[1 << 16]; // a stack for the handler, as endless recursion may have used up the other one
	const stack_t stack{.ss_sp = room, .ss_flags = 0, .ss_size = sizeof room};
	sigaltstack(&stack, nullptr);
	void *call = nullptr;
	backtrace(&call, 1); // the first call loads a library, and in a crash it is too late for that
	for (int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) {
		struct sigaction action{};
		if (sigaction(signal, nullptr, &action) != 0 || action.sa_handler != SIG_DFL)
			continue; // a sanitizer handles this signal, and says more
		action.sa_handler = KeepCrash;
		action.sa_flags = SA_RESETHAND | SA_ONSTACK;
		sigaction(signal, &action, nullptr);
	}
}
}

void KeepLog(const std::string &file)
{
	std::error_code isNone;
	if (std::filesystem::file_size(file, isNone) > MostKept / 2)
		std::rename(file.c_str(), (file + ".last").c_str());
	std::lock_guard lock(logLock);
	if (kept >= 0)
		close(kept);
	kept = open(file.c_str(), O_WRONLY | O_APPEND | O_CREAT | O_CLOEXEC, 0600);
	HearCrashes();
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
