#pragma once

#include <initializer_list>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;

class DiskFull : public std::runtime_error {
public:
	using std::runtime_error::runtime_error;
};

// The database of the server: for each account, values by their names. What has been written is safe on the disk, so a
// server that is killed comes back with everything it has ever acknowledged. Throws a std::runtime_error when the file
// cannot be read or written, and a DiskFull when there is no room.
class Store {
public:
	// Opens the file, or makes it when there is none. ":memory:" keeps everything in memory only. A copy of the file
	// lies beside it. If the file is damaged, the copy replaces it; if only single values are damaged, they are
	// restored from the copy.
	explicit Store(const std::string &file);
	~Store();
	Store(const Store &) = delete;

	std::optional<std::string> Read(std::string_view account, std::string_view name);
	// Returns the accounts that have a value of this name.
	std::vector<std::string> AccountsWith(std::string_view name);
	void Write(std::string_view account, std::string_view name, std::string_view value);
	void Forget(std::string_view account);
	// Copies the file, as also happens at the start and at the end. A damaged file never replaces the last copy.
	void KeepCopy();

	// A transaction: the writes that belong to one request. Without Keep, none of them takes effect.
	class Change {
	public:
		explicit Change(Store &store) : mStore(store) { mStore.Run("BEGIN"); }
		~Change();
		Change(const Change &) = delete;
		void Keep();

	private:
		Store &mStore;
		bool mIsKept = false;
	};

private:
	void Prepare();
	bool IsWhole();
	void MendValues();
	void TakeFromCopy();
	std::optional<std::string> Run(const char *statement, std::initializer_list<std::string_view> values = {});

	std::unique_ptr<sqlite3, int (*)(sqlite3 *)> mDatabase;
	std::string mCopy; // the path of the last copy; empty when everything is only in memory
};
