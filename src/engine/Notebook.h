#pragma once

#include <string>

// Pages that the game keeps on this device. One thread writes them, each as a whole, so that no frame waits for the
// disk. Until the book is opened the pages live in memory, which is what tests want.
class Notebook {
public:
	// Called once at the start, with a folder that is there.
	static void Open(const std::string &folder);
	// Waits for what is still being written. Then the book is empty, and in memory.
	static void Close();

	// Empty when there is no such page, or when its file can neither be replaced nor removed: then it could never be
	// brought up to date. The page's name is that of its file.
	static std::string Read(const std::string &page);
	static void Write(const std::string &page, std::string content);

	// Whether nothing is left to be written. A page that the disk has refused counts as written, as nothing more can be
	// done; the log says so, and the older version of the page is removed.
	static bool IsWritten();
	static void Finish(); // waits until it is
};
