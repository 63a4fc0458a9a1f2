#include "server/RunningNote.h"

#include "engine/Files.h"
#include "engine/Text.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <stdexcept>
#include <thread>

namespace {
std::string PlaceOf(const std::string &gardens)
{
	return gardens + ".port";
}
}

RunningNote::RunningNote(const std::string &gardens, std::chrono::milliseconds patience)
	: mFile(open(PlaceOf(gardens).c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600))
{
	if (mFile < 0)
		throw std::runtime_error(PlaceOf(gardens) + ": " + std::strerror(errno));
	constexpr std::chrono::milliseconds pause(50);
	for (; flock(mFile, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; patience -= pause) {
		if (patience <= pause) {
			close(mFile);
			throw std::runtime_error("another server keeps " + gardens);
		}
		std::this_thread::sleep_for(pause);
	}
	Tell(0); // replaces what a former server wrote
}

RunningNote::~RunningNote()
{
	close(mFile);
}

// The text always has the same length, so that it can be written on a full disk, too.
void RunningNote::Tell(int webPort)
{
	char text[8];
	const int length = std::snprintf(text, sizeof(text), "%05d\n", webPort);
	if (pwrite(mFile, text, length, 0) != length)
		throw std::runtime_error(std::string("nothing can be kept: ") + std::strerror(errno));
}

int RunningNote::Find(const std::string &gardens)
{
	const int file = open(PlaceOf(gardens).c_str(), O_RDONLY | O_CLOEXEC);
	if (file < 0)
		return 0;
	const bool isAbandoned = flock(file, LOCK_SH | LOCK_NB) == 0;
	close(file);
	const std::string text = isAbandoned ? "" : ReadFile(PlaceOf(gardens)).value_or("");
	return TryReadInt(text.substr(0, text.find('\n'))).value_or(0);
}
