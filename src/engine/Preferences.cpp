#include "engine/Preferences.h"

#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/NotesClaim.h"

#include <fcntl.h>
#include <nlohmann/json.hpp>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <map>
#include <optional>
#include <thread>
#include <variant>

namespace {
using Trouble = Preferences::Trouble;
using Note = std::variant<int, float, std::string, nlohmann::json>; // the last is what this version does not understand

std::map<std::string, Note, std::less<>> notes;
std::string path;
Trouble trouble = Trouble::None;
bool hasFailed = false;
int together = 0;
bool isWriteDue = false;

// A lock by which games that share the same file take turns, so that none overwrites what another is writing.
class WritersTurn {
public:
	explicit WritersTurn(const std::string &notes)
		: mFile(open((notes + ".turn").c_str(), O_RDONLY | O_CREAT | O_CLOEXEC, 0600))
	{
		if (mFile >= 0)
			flock(mFile, LOCK_EX);
	}
	~WritersTurn()
	{
		if (mFile >= 0)
			close(mFile);
	}
	WritersTurn(const WritersTurn &) = delete;
	WritersTurn &operator=(const WritersTurn &) = delete;

private:
	int mFile;
};
std::optional<WritersTurn> turn; // held while this game changes its notes

using Clock = std::chrono::steady_clock;
constexpr std::chrono::seconds PauseAfterFailure(2);
Clock::time_point nextAttempt;

std::string CopyOf(const std::string &file)
{
	return file + ".last";
}

Note NoteFrom(const nlohmann::json &value)
{
	if (value.is_string())
		return value.get<std::string>();
	const double number = value.is_number() ? value.get<double>() : NAN;
	if (value.is_number_integer() && number >= INT32_MIN && number <= INT32_MAX)
		return value.get<int>();
	if (value.is_number_float() && std::isfinite(float(number)))
		return float(number);
	return value;
}

void ReadNotes(const std::string &content)
{
	const nlohmann::json json = nlohmann::json::parse(content);
	std::map<std::string, Note, std::less<>> read;
	for (const auto &[key, value] : json.get_ref<const nlohmann::json::object_t &>())
		read.insert_or_assign(key, NoteFrom(value));
	notes = std::move(read);
}

enum class Reading { Whole, Damaged, Locked, Missing };

// Reads the notes from a file. Tries for half a second, as another program, such as a backup, may hold the file.
Reading ReadingOf(const std::string &file)
{
	constexpr int attempts = 10;
	constexpr std::chrono::milliseconds pause(50);
	std::error_code error;
	if (!std::filesystem::exists(file, error) && !error)
		return Reading::Missing;
	std::optional<std::string> content = ReadFile(file);
	for (int i = 1; !content && i < attempts; i++) {
		std::this_thread::sleep_for(pause);
		content = ReadFile(file);
	}
	if (!content)
		return Reading::Locked;
	try {
		ReadNotes(*content);
		return Reading::Whole;
	} catch (const std::exception &error) {
		LogError(file + " cannot be understood: " + error.what());
		return Reading::Damaged;
	}
}

void Report(Trouble found, const std::string &text)
{
	trouble = found;
	LogError(text);
}

void ReportWriting(int reason)
{
	if (std::exchange(hasFailed, true))
		return;
	Report(reason == ENOSPC || reason == EDQUOT ? Trouble::DiskFull : Trouble::NotWritten,
		"the preferences cannot be written to " + path + " (" + std::strerror(reason) +
			"); changes last until the game ends");
}

// Keeps the present file as the copy. A link is enough, since a new file takes its place right after this.
void KeepCopy()
{
	const std::string fresh = path + ".link";
	unlink(fresh.c_str());
	if (link(path.c_str(), fresh.c_str()) != 0 || std::rename(fresh.c_str(), CopyOf(path).c_str()) != 0)
		unlink(fresh.c_str());
}

struct stat left{}; // the file as this game has read or written it last

bool IsAsLeft()
{
	struct stat now{};
	return stat(path.c_str(), &now) != 0 || (now.st_ino == left.st_ino && now.st_mtim.tv_sec == left.st_mtim.tv_sec &&
												now.st_mtim.tv_nsec == left.st_mtim.tv_nsec);
}

// Reads the notes again when another running game has changed the file, so that its changes are kept.
void TakeUpChanges()
{
	if (path.empty() || hasFailed || IsAsLeft())
		return;
	stat(path.c_str(), &left);
	try {
		if (const std::optional<std::string> content = ReadFile(path))
			ReadNotes(*content);
	} catch (const std::exception &error) {
		LogError(path + " was damaged and is written anew: " + error.what());
	}
}

void Save()
{
	if (path.empty())
		return;
	nlohmann::json content = nlohmann::json::object();
	for (const auto &[key, note] : notes)
		std::visit([&, &key = key](const auto &value) { content[key] = value; }, note);
	KeepCopy();
	if (WriteFile(path, content.dump(1, '\t', false, nlohmann::json::error_handler_t::replace) + "\n")) {
		hasFailed = false;
		stat(path.c_str(), &left);
	} else {
		ReportWriting(errno);
	}
	nextAttempt = Clock::now() + PauseAfterFailure;
}

// Tries again to write what could not be written. The player may have made room on the disk meanwhile, and the notes
// hold the account's id, without which he cannot return to his garden.
void WriteWhatFailed()
{
	if (!hasFailed)
		return;
	const Preferences::Together change;
	isWriteDue = true;
}

template <class T>
const T *Find(std::string_view key)
{
	auto note = notes.find(key);
	return note == notes.end() ? nullptr : std::get_if<T>(&note->second);
}

void Set(std::string_view key, Note value)
{
	const Preferences::Together change;
	auto [note, isNew] = notes.try_emplace(std::string(key));
	if (!isNew && note->second == value)
		return;
	note->second = std::move(value);
	isWriteDue = true;
}

bool IsUnderstood(const Note &note)
{
	return !std::holds_alternative<nlohmann::json>(note);
}
}

namespace {
int claim = -1; // the file descriptor of the notes' folder while this game has it locked, or -1
}

bool notesClaim::Take()
{
	if (path.empty() || claim >= 0)
		return true;
	claim = open(std::filesystem::path(path).parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
	if (claim >= 0 && flock(claim, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
		LetGo();
		return false;
	}
	TakeUpChanges();
	return true;
}

void notesClaim::LetGo()
{
	if (claim >= 0)
		close(std::exchange(claim, -1));
}

int Preferences::GetInt(std::string_view key, int otherwise)
{
	const int *value = Find<int>(key);
	return value ? *value : otherwise;
}

float Preferences::GetFloat(std::string_view key, float otherwise)
{
	const float *value = Find<float>(key);
	return value ? *value : otherwise;
}

std::string Preferences::GetText(std::string_view key, std::string_view otherwise)
{
	const std::string *value = Find<std::string>(key);
	return value ? *value : std::string(otherwise);
}

bool Preferences::Has(std::string_view key)
{
	auto note = notes.find(key);
	return note != notes.end() && IsUnderstood(note->second);
}

void Preferences::SetInt(std::string_view key, int value)
{
	Set(key, value);
}

void Preferences::SetFloat(std::string_view key, float value)
{
	Set(key, value);
}

void Preferences::SetText(std::string_view key, std::string_view value)
{
	Set(key, std::string(value));
}

void Preferences::Delete(std::string_view key)
{
	const Together change;
	auto note = notes.find(key);
	if (note == notes.end())
		return;
	notes.erase(note);
	isWriteDue = true;
}

Preferences::Together::Together()
{
	if (together++ > 0 || path.empty())
		return;
	turn.emplace(path);
	TakeUpChanges();
}

Preferences::Together::~Together()
{
	if (--together > 0)
		return;
	if (std::exchange(isWriteDue, false))
		Save();
	turn.reset();
}

void Preferences::Open(const std::string &file)
{
	Close();
	path = file;
	const WritersTurn whileReading(file); // another game may be writing its first notes
	const Reading reading = ReadingOf(file);
	if (reading == Reading::Whole) {
		if (!std::filesystem::exists(CopyOf(file)))
			WriteFile(CopyOf(file), ReadFile(file).value_or("{}"));
		return;
	}
	const bool hasCopy = ReadingOf(CopyOf(file)) == Reading::Whole;
	if (reading == Reading::Locked) {
		path.clear();
		return Report(
			Trouble::Locked, file + " cannot be opened; it stays as it is, and changes last until the game ends");
	}
	if (reading == Reading::Damaged)
		std::rename(file.c_str(), (file + ".damaged").c_str());
	if (hasCopy) {
		Save();
		Report(Trouble::ReadFromCopy, "the preferences were damaged or gone; those of a moment before are back");
	} else if (reading == Reading::Damaged) {
		Report(Trouble::Lost,
			"the preferences could not be read and begin anew; the old file is now " + file + ".damaged");
	}
}

void Preferences::Close()
{
	WriteWhatFailed();
	notes.clear();
	path.clear();
	trouble = Trouble::None;
	hasFailed = isWriteDue = false;
}

// The game calls this in each frame, so it also tries again to write what could not be written.
Preferences::Trouble Preferences::TakeTrouble()
{
	if (Clock::now() >= nextAttempt)
		WriteWhatFailed();
	return std::exchange(trouble, Trouble::None);
}
