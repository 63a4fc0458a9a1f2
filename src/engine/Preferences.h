#pragma once

#include <string>
#include <string_view>

// Small notes that the game keeps on this device from one run to the next, for all accounts: whether music is off, the
// chosen zone, a purchase that the server has not yet confirmed. Every change is on the disk when the call returns.
// Secrets never go in here, see ProtectedStore.h.
class Preferences {
public:
	// Return the value of the key, or `otherwise` when there is none or it is of another type.
	static int GetInt(std::string_view key, int otherwise = 0);
	static float GetFloat(std::string_view key, float otherwise = 0);
	static std::string GetText(std::string_view key, std::string_view otherwise = {});
	static bool Has(std::string_view key);

	static void SetInt(std::string_view key, int value);
	static void SetFloat(std::string_view key, float value);
	static void SetText(std::string_view key, std::string_view value);
	static void Delete(std::string_view key);

	// Changes that only make sense together. They are written to the disk in one step, when this object is destroyed.
	class Together {
	public:
		Together();
		~Together();
		Together(const Together &) = delete;
	};

	// Reads the notes from a file, and writes all changes there. Called once at the start; until then the notes are
	// kept in memory only, which is what tests want. Values that this version does not understand stay in the file, and
	// count as missing. The file's version from before the last change is kept beside it, and read when the file is
	// damaged or gone.
	static void Open(const std::string &file);
	// Forgets the notes and the file. New notes are kept in memory only.
	static void Close();

	// Problems that the player should hear of. TakeTrouble returns each once.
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
