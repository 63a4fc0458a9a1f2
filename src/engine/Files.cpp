#include "engine/Files.h"

#include "engine/Log.h"

#include <fcntl.h>
#include <pwd.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <utility>

namespace {
std::string shippedFolder;
std::string savedFolder;
std::string reportedProblem;

std::string UserDataFolder()
{
	// The standard for these folders demands that a relative path is ignored.
	const char *data = std::getenv("XDG_DATA_HOME");
	if (data && *data == '/')
		return data;
	const char *home = std::getenv("HOME");
	if (!home || *home != '/') {
		const passwd *user = getpwuid(getuid());
		home = user ? user->pw_dir : nullptr;
	}
	return home ? std::string(home) + "/.local/share" : "";
}

bool WriteAll(int file, std::string_view content)
{
	while (!content.empty()) {
		ssize_t written = write(file, content.data(), content.size());
		if (written < 0 && errno != EINTR)
			return false;
		content.remove_prefix(written < 0 ? 0 : written);
	}
	return true;
}
}

std::string ShippedFolder()
{
	if (shippedFolder.empty()) {
		std::error_code error;
		shippedFolder = (std::filesystem::read_symlink("/proc/self/exe", error).parent_path() / "data").string();
	}
	return shippedFolder;
}

void SetShippedFolder(std::string folder)
{
	shippedFolder = std::move(folder);
}

std::string SavedFolder()
{
	if (savedFolder.empty())
		if (const std::string data = UserDataFolder(); !data.empty())
			savedFolder = data + "/fenro";
	std::error_code error, ignored;
	std::filesystem::create_directories(savedFolder, error);
	// Some files there have an account's id in their names, and anybody who knows the id can sign in with it.
	using std::filesystem::perms;
	std::filesystem::permissions(
		savedFolder, perms::group_all | perms::others_all, std::filesystem::perm_options::remove, ignored);
	if (!savedFolder.empty() && !error)
		return savedFolder;
	const std::string problem = savedFolder.empty() ? "HOME is not set" : savedFolder + ": " + error.message();
	if (std::exchange(reportedProblem, problem) != problem)
		LogError("nothing can be saved (" + problem + "); set XDG_DATA_HOME to a folder that can be written to");
	return "";
}

void SetSavedFolder(std::string folder)
{
	savedFolder = std::move(folder);
}

std::optional<std::string> ReadFile(const std::string &path)
{
	std::ifstream file(path, std::ios::binary);
	std::stringstream content;
	if (!file || (file.peek() != EOF && !(content << file.rdbuf())) || file.bad())
		return {};
	return std::move(content).str();
}

bool WriteFile(const std::string &path, std::string_view content)
{
	const std::string fresh = path + ".new";
	const int file = open(fresh.c_str(), O_CREAT | O_WRONLY | O_TRUNC | O_CLOEXEC, 0600);
	if (file < 0)
		return false;
	const bool isWritten = WriteAll(file, content) && fsync(file) == 0;
	return close(file) == 0 && isWritten && std::rename(fresh.c_str(), path.c_str()) == 0;
}
