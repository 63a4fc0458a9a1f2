#pragma once

#include <string>

// Pages that the game keeps on this device. Each is replaced whole by a thread of its own, so that no frame waits for
// the disk. Until the book is opened the pages live in memory, which is what tests want.
class Notebook {
public:
	// Called once at the start, with a folder that is there.
	static void Open(const std::string &folder);
	// Waits for what is still being written. Then the book is empty, and in memory.
	static void Close();

	// Empty when there is no such page, or when it cannot be replaced any more: then nobody could take back what it
	// says. A name is the name of a file.
	static std::string Read(const std::string &page);
	static void Write(const std::string &page, std::string content);

	// Whether all that was given to Write is safe. What the disk does not take counts as well, for nobody can do
	// better; the log says so, and the page before it is gone, too.
	static bool IsWritten();
	static void Finish(); // waits until it is
};
