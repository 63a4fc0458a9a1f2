#include "server/Store.h"

#include <sqlite3.h>

#include <stdexcept>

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
	Run("PRAGMA journal_mode = WAL");
	Run("PRAGMA synchronous = FULL");
	Run("CREATE TABLE IF NOT EXISTS entries (account TEXT, name TEXT, value BLOB, PRIMARY KEY (account, name))");
}

std::optional<std::string> Store::Read(std::string_view account, std::string_view name)
{
	return Run("SELECT value FROM entries WHERE account = ? AND name = ?", {account, name});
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
		if (!isDone)
			throw std::runtime_error(std::string("what the server keeps: ") + sqlite3_errmsg(mDatabase.get()));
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
