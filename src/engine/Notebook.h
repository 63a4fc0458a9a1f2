#pragma once

#include <string>

// Files, called pages, that the game keeps on this device. A thread writes them, each as a whole, so that no frame
// waits for the disk. Until Open is called the pages are kept in memory only, which is what tests want.
class Notebook {
public:
	// Keeps the pages in this folder, which must exist. Called once at the start.
	static void Open(const std::string &folder);
	// Waits for what is still being written. Afterwards the notebook is empty, and keeps its pages in memory.
	static void Close();

	// Returns a page, whose name is that of its file. Returns an empty text when there is no such page, or when its
	// file can neither be replaced nor removed, and so could never be brought up to date.
	static std::string Read(const std::string &page);
	static void Write(const std::string &page, std::string content);

	// Whether nothing is left to be written. A page that the disk has refused counts as written, as nothing more can be
	// done; the log says so, and the older version of the page is removed.
	static bool IsWritten();
	static void Finish(); // waits until IsWritten() is true
};
