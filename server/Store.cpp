#include "server/Store.h"

#include "engine/Log.h"
#include "engine/Text.h"

#include <sqlite3.h>

#include <cerrno>
#include <chrono>
#include <cstdio>
#include <filesystem>

namespace {
sqlite3 *Open(const std::string &file)
{
	sqlite3 *database = nullptr;
	sqlite3_open(file.c_str(), &database);
	return database;
}
}

Store::Store(const std::string &file) : mDatabase(Open(file), sqlite3_close)
{
	if (file == ":memory:") {
		Prepare();
		return;
	}
	const std::string copy = file + ".last";
	if (!IsWhole() && std::filesystem::exists(copy)) {
		mDatabase.reset();
		for (const char *ending : {"", "-wal", "-shm"})
			std::rename((file + ending).c_str(), (file + ending + ".damaged").c_str());
		std::filesystem::copy_file(copy, file);
		mDatabase.reset(Open(file));
		LogError(file + " was damaged; it is now " + file + ".damaged, and the gardens of the last day are back");
	}
	Prepare();
	KeepCopy(copy);
}

void Store::Prepare()
{
	Run("PRAGMA journal_mode = WAL");
	Run("PRAGMA synchronous = FULL");
	Run("CREATE TABLE IF NOT EXISTS entries (account TEXT, name TEXT, value BLOB, PRIMARY KEY (account, name))");
}

bool Store::IsWhole()
{
	try {
		return Run("PRAGMA quick_check") == "ok";
	} catch (const std::runtime_error &) {
		return false;
	}
}

// Once a day is enough: what is lost by damage is then a day at most.
void Store::KeepCopy(const std::string &copy)
{
	std::error_code error;
	const auto written = std::filesystem::last_write_time(copy, error);
	if (!error && std::filesystem::file_time_type::clock::now() - written < std::chrono::hours(24))
		return;
	const std::string fresh = copy + ".new";
	std::filesystem::remove(fresh, error);
	Run("VACUUM INTO ?", {fresh});
	std::filesystem::rename(fresh, copy);
}

std::optional<std::string> Store::Read(std::string_view account, std::string_view name)
{
	return Run("SELECT value FROM entries WHERE account = ? AND name = ?", {account, name});
}

std::vector<std::string> Store::AccountsWith(std::string_view name)
{
	const auto accounts = Run("SELECT group_concat(account, char(10)) FROM entries WHERE name = ?", {name});
	return accounts && !accounts->empty() ? Split(*accounts, '\n') : std::vector<std::string>();
}

void Store::Write(std::string_view account, std::string_view name, std::string_view value)
{
	Run("REPLACE INTO entries VALUES (?, ?, ?)", {account, name, value});
}

void Store::Forget(std::string_view account)
{
	Run("DELETE FROM entries WHERE account = ?", {account});
}

// The first column of the first row, if there is one.
std::optional<std::string> Store::Run(const char *text, std::initializer_list<std::string_view> values)
{
	auto require = [&](bool isDone) {
		if (isDone)
			return;
		const std::string problem = std::string("what the server keeps: ") + sqlite3_errmsg(mDatabase.get());
		const bool isFull =
			sqlite3_errcode(mDatabase.get()) == SQLITE_FULL || sqlite3_system_errno(mDatabase.get()) == ENOSPC;
		if (isFull)
			throw DiskFull(problem);
		throw std::runtime_error(problem);
	};
	sqlite3_stmt *prepared = nullptr;
	require(sqlite3_prepare_v2(mDatabase.get(), text, -1, &prepared, nullptr) == SQLITE_OK);
	std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt *)> statement(prepared, sqlite3_finalize);
	int place = 0;
	for (std::string_view value : values)
		require(sqlite3_bind_text(prepared, ++place, value.data(), int(value.size()), SQLITE_STATIC) == SQLITE_OK);

	int step = sqlite3_step(prepared);
	require(step == SQLITE_ROW || step == SQLITE_DONE);
	if (step == SQLITE_DONE)
		return {};
	auto bytes = static_cast<const char *>(sqlite3_column_blob(prepared, 0));
	return std::string(bytes, bytes + sqlite3_column_bytes(prepared, 0));
}

Store::Change::~Change()
{
	if (mIsKept)
		return;
	try {
		mStore.Run("ROLLBACK");
	} catch (const std::exception &) {
		// A write that failed has ended the change already.
	}
}

void Store::Change::Keep()
{
	mStore.Run("COMMIT");
	mIsKept = true;
}
