#include "engine/Notebook.h"

#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/MainQueue.h"

#include <condition_variable>
#include <cstdio>
#include <map>
#include <mutex>
#include <thread>
#include <unistd.h>
#include <utility>

namespace {
struct Writer {
	std::mutex lock; // protects everything below
	std::condition_variable news;
	std::map<std::string, std::string> pages; // the pages that wait to be written; without a folder, all pages
	bool isBusy = false;
	bool isOver = false;
	std::string folder;
	std::thread thread;
};

Writer &Book()
{
	static Writer &writer = *new Writer; // never destroyed: its thread may be at work while the program ends
	return writer;
}

// Removes a page that is out of date, or at least empties it.
bool Remove(const std::string &file)
{
	return std::remove(file.c_str()) == 0 || truncate(file.c_str(), 0) == 0;
}

void WritePages()
{
	Writer &book = Book();
	std::unique_lock lock(book.lock);
	for (bool isTold = false;;) {
		book.news.wait(lock, [&] { return book.isOver || !book.pages.empty(); });
		if (book.pages.empty())
			return;
		auto page = book.pages.extract(book.pages.begin());
		book.isBusy = true;
		lock.unlock();
		const std::string file = book.folder + "/" + page.key();
		const bool isWritten = WriteFile(file, page.mapped());
		if (!isWritten)
			Remove(file);
		if (!isWritten && !std::exchange(isTold, true))
			LogError("this device cannot keep what the server does not have yet; is the disk full?");
		WakeMain();
		lock.lock();
		book.isBusy = false;
		book.news.notify_all();
	}
}
}

void Notebook::Open(const std::string &folder)
{
	Close();
	Writer &book = Book();
	book.folder = folder;
	book.isOver = false;
	book.thread = std::thread(WritePages);
}

void Notebook::Close()
{
	Writer &book = Book();
	if (book.thread.joinable()) {
		{
			std::lock_guard lock(book.lock);
			book.isOver = true;
			book.news.notify_all();
		}
		book.thread.join();
	}
	book.folder.clear();
	book.pages.clear();
}

std::string Notebook::Read(const std::string &page)
{
	Finish();
	Writer &book = Book();
	if (book.folder.empty()) {
		const auto known = book.pages.find(page);
		return known == book.pages.end() ? "" : known->second;
	}
	const std::string file = book.folder + "/" + page, content = ReadFile(file).value_or("");
	if (content.empty() || WriteFile(file, content) || Remove(file))
		return content;
	LogError("this device cannot replace what it had kept, so that does not count any more");
	return "";
}

void Notebook::Write(const std::string &page, std::string content)
{
	Writer &book = Book();
	std::lock_guard lock(book.lock);
	book.pages[page] = std::move(content);
	book.news.notify_all();
}

bool Notebook::IsWritten()
{
	Writer &book = Book();
	std::lock_guard lock(book.lock);
	return book.folder.empty() || (book.pages.empty() && !book.isBusy);
}

void Notebook::Finish()
{
	Writer &book = Book();
	std::unique_lock lock(book.lock);
	if (!book.folder.empty())
		book.news.wait(lock, [&] { return book.pages.empty() && !book.isBusy; });
}
