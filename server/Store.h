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

// What the server keeps: for each account, values by their names. What has been kept is safe on the disk, so a server
// that is killed comes back with everything it has ever acknowledged. A file that cannot be read or written is a
// std::runtime_error, a DiskFull when there is no room.
class Store {
public:
	// The file is made when there is none. ":memory:" keeps everything for the run only. Beside the file lies the last
	// copy; it takes the place of a damaged file, and its values that of single damaged ones.
	explicit Store(const std::string &file);
	~Store();
	Store(const Store &) = delete;

	std::optional<std::string> Read(std::string_view account, std::string_view name);
	// All accounts that have a value of this name.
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
	std::string mCopy; // where it lies; empty when nothing is kept
};
