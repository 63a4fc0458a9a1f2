#include "server/Store.h"

#include "engine/Gzip.h"
#include "engine/Log.h"
#include "engine/Record.h"
#include "engine/Text.h"

#include <sqlite3.h>

#include <cerrno>
#include <cstdio>
#include <filesystem>

namespace {
class Damage : public std::runtime_error {
public:
	using std::runtime_error::runtime_error;
};

// Returns whether a value can be decoded. The name of a record begins with its kind; all other values count as
// readable. The layers of a board are also packed, with a checksum.
bool CanBeRead(std::string_view name, std::string_view value)
{
	const RecordInfo *info = FindRecord(name.substr(0, name.find(' ')));
	if (!info)
		return true;
	try {
		const std::shared_ptr<void> record = info->make();
		DecodeRecord(*info, record.get(), value);
		if (info->Find("strMap"))
			Gunzip(AnyRecord(*info, record.get()).Text("strMap"));
		return true;
	} catch (const std::exception &) {
		return false;
	}
}

std::string_view BytesOf(sqlite3_value *value)
{
	const auto *bytes = static_cast<const char *>(sqlite3_value_blob(value));
	return {bytes, std::size_t(sqlite3_value_bytes(value))};
}

sqlite3 *Open(const std::string &file)
{
	sqlite3 *database = nullptr;
	if (sqlite3_open(file.c_str(), &database) != SQLITE_OK) {
		const std::string problem = sqlite3_errmsg(database);
		sqlite3_close(database);
		throw std::runtime_error("the gardens cannot be kept in " + file + ": " + problem);
	}
	const auto canBeRead = [](sqlite3_context *context, int, sqlite3_value **values) {
		sqlite3_result_int(context, CanBeRead(BytesOf(values[0]), BytesOf(values[1])));
	};
	sqlite3_create_function(database, "can_be_read", 2, SQLITE_UTF8, nullptr, canBeRead, nullptr, nullptr);
	return database;
}

// Puts the copy in the place of a damaged file. At each moment there is a file, whatever ends the program: without one,
// the next start would begin new gardens.
void Replace(const std::string &file, const std::string &copy)
{
	namespace fs = std::filesystem;
	const std::string fresh = file + ".new", damaged = file + ".damaged";
	std::error_code error;
	if (!fs::copy_file(copy, fresh, fs::copy_options::overwrite_existing, error)) {
		const std::string problem = error.message();
		fs::remove(fresh, error);
		throw std::runtime_error(file + " is damaged, and its last copy cannot take its place: " + problem);
	}
	for (const char *ending : {"-wal", "-shm"})
		std::rename((file + ending).c_str(), (file + ending + ".damaged").c_str());
	fs::remove(damaged, error);
	fs::create_hard_link(file, damaged, error);
	if (error) // not every file system has hard links
		fs::copy_file(file, damaged, error);
	fs::rename(fresh, file);
}
}

Store::Store(const std::string &file) : mDatabase(nullptr, sqlite3_close)
{
	namespace fs = std::filesystem;
	if (file != ":memory:")
		mCopy = file + ".last";
	const bool hasCopy = !mCopy.empty() && fs::exists(mCopy);
	const bool isGone = !fs::exists(file), isEmptied = !isGone && fs::file_size(file) == 0;
	if (hasCopy && isGone)
		fs::rename(mCopy, file + ".former"); // the player wants to begin anew, or has moved the file
	mDatabase.reset(Open(file));
	if (hasCopy && !isGone && (isEmptied || !IsWhole())) {
		mDatabase.reset(Open(mCopy));
		if (!IsWhole())
			throw std::runtime_error(file + " is damaged, and so is its last copy; to begin anew, move it away");
		mDatabase.reset();
		Replace(file, mCopy);
		mDatabase.reset(Open(file));
		LogError(file + " was damaged; it is now " + file + ".damaged, and what its last copy holds is back");
	}
	Prepare();
	KeepCopy();
}

Store::~Store()
{
	KeepCopy();
}

void Store::Prepare()
{
	Run("PRAGMA journal_mode = WAL");
	Run("PRAGMA synchronous = FULL");
	Run("CREATE TABLE IF NOT EXISTS entries (account TEXT, name TEXT, value BLOB, PRIMARY KEY (account, name))");
}

// Returns whether the file is undamaged. Throws when it cannot be checked, as on a full disk: that does not mean that
// it is damaged.
bool Store::IsWhole()
{
	try {
		return Run("PRAGMA integrity_check") == "ok";
	} catch (const Damage &) {
		return false;
	}
}

void Store::TakeFromCopy()
{
	struct Attached {
		Store &store;
		~Attached()
		{
			try {
				store.Run("DETACH last");
			} catch (const std::runtime_error &problem) {
				LogError(problem.what());
			}
		}
	};
	Run("ATTACH ? AS last", {mCopy});
	const Attached copy{*this};
	Run("REPLACE INTO entries SELECT copy.* FROM last.entries AS copy JOIN main.entries AS own USING (account, name) "
		"WHERE can_be_read(name, copy.value) AND NOT can_be_read(name, own.value)");
}

// Restores damaged values from the last copy: a file can be whole, and values in it damaged.
void Store::MendValues()
{
	const std::string damaged =
		Run("SELECT group_concat(name, ', ') FROM entries WHERE NOT can_be_read(name, value)").value_or("");
	if (damaged.empty())
		return;
	LogError("damaged, and taken from the last copy where it has them: " + damaged);
	try {
		TakeFromCopy();
	} catch (const std::runtime_error &problem) {
		LogError("no copy to mend with: " + std::string(problem.what()));
	}
	// Better a part that begins anew than a garden that nobody can open.
	Run("UPDATE OR REPLACE entries SET name = 'damaged ' || name WHERE NOT can_be_read(name, value)");
}

void Store::KeepCopy()
{
	if (mCopy.empty())
		return;
	const std::string fresh = mCopy + ".new";
	std::error_code error;
	std::filesystem::remove(fresh, error);
	try {
		if (!IsWhole())
			throw std::runtime_error("the file is damaged");
		MendValues();
		Run("VACUUM INTO ?", {fresh});
		std::filesystem::rename(fresh, mCopy);
	} catch (const std::exception &problem) {
		LogError("no copy of what the server keeps: " + std::string(problem.what()));
		std::filesystem::remove(fresh, error); // on a full disk, the gardens need the room
	}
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

// Runs a statement. Returns the first column of the first row, if there is one.
std::optional<std::string> Store::Run(const char *text, std::initializer_list<std::string_view> values)
{
	auto require = [&](bool isDone) {
		if (isDone)
			return;
		const std::string problem = std::string("what the server keeps: ") + sqlite3_errmsg(mDatabase.get());
		const int exactly = sqlite3_extended_errcode(mDatabase.get()), kind = exactly & 0xFF;
		if (kind == SQLITE_FULL || sqlite3_system_errno(mDatabase.get()) == ENOSPC)
			throw DiskFull("the disk is full");
		// SQLITE_ERROR means damage, too: the statements are always the same, and correct.
		if (kind == SQLITE_CORRUPT || kind == SQLITE_NOTADB || kind == SQLITE_ERROR || exactly == SQLITE_IOERR_READ)
			throw Damage(problem);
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
		// A write that failed has ended the transaction already.
	}
}

void Store::Change::Keep()
{
	mStore.Run("COMMIT");
	mIsKept = true;
}
