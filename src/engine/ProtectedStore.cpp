#include "engine/ProtectedStore.h"

#include "engine/Log.h"

#include <chrono>
#include <condition_variable>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <thread>
#include <utility>

using KeyRing = ProtectedStore::KeyRing;

namespace {
// The secrets as the game knows them, and what the key ring's thread still has to do. The thread is never waited for
// longer than agreed, so it shares the ownership.
struct Store {
	struct Secret {
		std::string text;
		bool isKnown = false;
	};

	std::mutex mutex;
	std::condition_variable changed;
	std::map<std::string, Secret, std::less<>> secrets;
	std::deque<std::function<void(KeyRing &)>> jobs;
	std::shared_ptr<KeyRing> keyRing;
	std::chrono::duration<float> longestWait{0};
	bool isWorking = false;
	bool isClosed = false;
	bool hasFailed = false;

	void Report(const std::string &problem)
	{
		if (!std::exchange(hasFailed, true))
			LogWarning("the key ring cannot be used, so a sign-in lasts until the game ends: " + problem);
	}

	void Add(std::function<void(KeyRing &)> job)
	{
		if (!keyRing)
			return;
		jobs.push_back(std::move(job));
		changed.notify_all();
	}

	// True once the condition holds, false when it takes too long.
	bool Wait(std::unique_lock<std::mutex> &lock, const std::function<bool()> &condition)
	{
		return changed.wait_for(lock, longestWait, condition);
	}
};
std::shared_ptr<Store> store = std::make_shared<Store>();

void Work(std::shared_ptr<Store> store)
{
	std::unique_lock lock(store->mutex);
	for (;;) {
		store->isWorking = false;
		store->changed.notify_all();
		store->changed.wait(lock, [&] { return store->isClosed || !store->jobs.empty(); });
		if (store->jobs.empty())
			return;
		auto job = std::move(store->jobs.front());
		store->jobs.pop_front();
		store->isWorking = true;
		lock.unlock();
		std::string problem;
		try {
			job(*store->keyRing);
		} catch (const std::exception &error) {
			problem = error.what();
		}
		lock.lock();
		if (!problem.empty())
			store->Report(problem);
	}
}

// Fills in what the key ring knows, unless the game has set something else meanwhile.
void LookUp(Store &store, const std::string &key)
{
	store.Add([&store, key](KeyRing &keyRing) {
		std::optional<std::string> found;
		std::exception_ptr failure;
		try {
			found = keyRing.Find(key);
		} catch (...) {
			failure = std::current_exception();
		}
		{
			std::lock_guard lock(store.mutex);
			Store::Secret &secret = store.secrets[key];
			if (!secret.isKnown)
				secret = {found.value_or(""), true};
		}
		if (failure)
			std::rethrow_exception(failure);
	});
}
}

std::string ProtectedStore::Get(std::string_view key)
{
	std::unique_lock lock(store->mutex);
	auto [place, isNew] = store->secrets.try_emplace(std::string(key));
	const Store::Secret &secret = place->second;
	if (!isNew || !store->keyRing)
		return secret.text;
	LookUp(*store, place->first);
	if (!store->Wait(lock, [&] { return secret.isKnown; }))
		store->Report("it does not answer");
	return secret.text;
}

std::optional<std::string> ProtectedStore::InKeyRing(std::string_view key)
{
	const auto answer = std::make_shared<std::optional<std::string>>();
	std::unique_lock lock(store->mutex);
	store->Add([&store = *store, answer, key = std::string(key)](KeyRing &keyRing) {
		std::string found = keyRing.Find(key).value_or("");
		std::lock_guard lock(store.mutex);
		*answer = std::move(found);
	});
	store->Wait(lock, [&] { return *answer || (store->jobs.empty() && !store->isWorking); });
	return *answer;
}

void ProtectedStore::Set(std::string_view key, std::string_view secret)
{
	std::lock_guard lock(store->mutex);
	store->secrets.insert_or_assign(std::string(key), Store::Secret{std::string(secret), true});
	store->Add([key = std::string(key), secret = std::string(secret)](KeyRing &ring) { ring.Keep(key, secret); });
}

void ProtectedStore::Delete(std::string_view key)
{
	std::lock_guard lock(store->mutex);
	store->secrets.insert_or_assign(std::string(key), Store::Secret{"", true});
	store->Add([key = std::string(key)](KeyRing &ring) { ring.Remove(key); });
}

void ProtectedStore::Open(std::shared_ptr<KeyRing> keyRing, float longestWait)
{
	Close();
	store->keyRing = std::move(keyRing);
	store->longestWait = std::chrono::duration<float>(longestWait);
	std::thread(Work, store).detach();
}

void ProtectedStore::Close()
{
	{
		std::unique_lock lock(store->mutex);
		if (store->keyRing && !store->Wait(lock, [] { return store->jobs.empty() && !store->isWorking; })) {
			store->jobs.clear();
			store->keyRing->Cancel();
		}
		store->isClosed = true;
		store->changed.notify_all();
	}
	store = std::make_shared<Store>();
}
