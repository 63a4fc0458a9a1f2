#include "packer/Workshop.h"

#include "engine/Gzip.h"
#include "packer/Source.h"

#include <atomic>
#include <exception>
#include <thread>
#include <vector>

namespace packer {

namespace {
// Two independent hashes of 64 bits, so that no two recipes get the same name by chance.
std::string NameOf(const std::string &recipe)
{
	std::uint64_t one = 0xcbf29ce484222325, other = 0x9e3779b97f4a7c15;
	for (unsigned char c : recipe) {
		one = (one ^ c) * 0x100000001b3;
		other = (other + c) * 0xff51afd7ed558ccd;
		other ^= other >> 32;
	}
	char name[33];
	std::snprintf(name, sizeof name, "%016llx%016llx", static_cast<unsigned long long>(one),
		static_cast<unsigned long long>(other));
	return name;
}

// Adds a checksum: a power failure at the wrong moment leaves files without their content.
std::string Sealed(const std::string &made)
{
	return std::to_string(Checksum(made)) + "\n" + made;
}
}

Workshop::Workshop(std::filesystem::path folder) : mFolder(std::move(folder))
{
	std::filesystem::create_directories(mFolder);
}

std::string Workshop::Make(const std::string &recipe, const std::function<std::string()> &make)
{
	// Results also change with the program itself.
	std::string name = NameOf(FENRO_PACKER_VERSION + recipe);
	{
		std::lock_guard lock(mLock);
		mUsed.insert(name);
	}
	std::filesystem::path file = mFolder / name;
	if (std::filesystem::exists(file)) {
		const std::string kept = ReadFile(file);
		std::string made = kept.substr(kept.find('\n') + 1);
		if (kept == Sealed(made))
			return made;
	}
	std::string made = make();
	// Two threads may be making the same thing.
	std::size_t thread = std::hash<std::thread::id>()(std::this_thread::get_id());
	std::filesystem::path fresh = mFolder / (name + "." + std::to_string(thread));
	WriteFile(fresh, Sealed(made));
	std::filesystem::rename(fresh, file);
	return made;
}

void Workshop::CleanUp()
{
	std::vector<std::filesystem::path> old;
	for (const auto &entry : std::filesystem::directory_iterator(mFolder))
		if (!mUsed.contains(entry.path().filename().string()))
			old.push_back(entry.path());
	for (const auto &file : old)
		std::filesystem::remove(file);
}

void ForEachAtOnce(int count, const std::function<void(int)> &task)
{
	std::atomic<int> next = 0;
	std::exception_ptr failure;
	std::mutex lock;
	auto work = [&] {
		for (int i = next++; i < count; i = next++) {
			try {
				task(i);
			} catch (...) {
				std::lock_guard guard(lock);
				failure = failure ? failure : std::current_exception();
				next = count;
			}
		}
	};
	std::vector<std::jthread> threads;
	for (unsigned i = 1; i < std::thread::hardware_concurrency(); i++)
		threads.emplace_back(work);
	work();
	threads.clear();
	if (failure)
		std::rethrow_exception(failure);
}

}
