#pragma once

#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

struct sqlite3;

// What the server keeps: for each account, values by their names. What has been kept is safe on the disk, so a server
// that is killed comes back with everything it has ever acknowledged. A file that cannot be read or written is a
// std::runtime_error.
class Store {
public:
	// The file is made when there is none. ":memory:" keeps everything for the run only.
	explicit Store(const std::string &file);

	std::optional<std::string> Read(std::string_view account, std::string_view name);
	void Write(std::string_view account, std::string_view name, std::string_view value);
	void Forget(std::string_view account);

	// The writes that belong to one request. Unless they are kept in the end, there have been none.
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
	std::optional<std::string> Run(const char *statement, std::initializer_list<std::string_view> values = {});

	std::unique_ptr<sqlite3, int (*)(sqlite3 *)> mDatabase;
};
