#pragma once

#include <string>
#include <string_view>

// Small notes that the game keeps on this device from one run to the next, for all accounts: whether music is off, the
// chosen zone, a purchase that the server has not yet confirmed. Every change is on the disk when the call returns.
// Secrets never go in here, see ProtectedStore.h.
class Preferences {
public:
	// What is stored under the key. When there is nothing, or something of another kind, the caller's own value.
	static int GetInt(std::string_view key, int otherwise = 0);
	static float GetFloat(std::string_view key, float otherwise = 0);
	static std::string GetText(std::string_view key, std::string_view otherwise = {});
	static bool Has(std::string_view key);

	static void SetInt(std::string_view key, int value);
	static void SetFloat(std::string_view key, float value);
	static void SetText(std::string_view key, std::string_view value);
	static void Delete(std::string_view key);

	// Changes that only make sense together: they reach the disk in one step, when this ends.
	class Together {
	public:
		Together();
		~Together();
		Together(const Together &) = delete;
	};

	// Called once at the start. Until then the notes live in memory, which is what tests want. Values that cannot be
	// understood stay in the file, and read as missing. Beside the file lies its version from before the last change;
	// that is read when the file is damaged or gone.
	static void Open(const std::string &file);
	// Empty again, and in memory.
	static void Close();

	// What the player should hear of. Each is told once.
	enum class Trouble {
		None,
		ReadFromCopy, // the last changes may be missing
		Lost,         // the file was damaged, and there was no copy; it is set aside
		Locked,       // it cannot be opened; nothing is written over it
		DiskFull,
		NotWritten,
	};
	static Trouble TakeTrouble();
};
