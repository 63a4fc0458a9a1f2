#include "engine/ProtectedStore.h"

#include "engine/Log.h"
#include "engine/MainQueue.h"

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
using Clock = std::chrono::steady_clock;
constexpr std::chrono::milliseconds AskedTwice{1500}; // how long after a refusal the player is not asked again

// The state of the open store. The key ring's thread shares the ownership, as Close does not wait for it for ever.
struct Store {
	struct Job {
		std::function<void(KeyRing &)> work;
		bool isChange = false;
	};

	// Used by the main thread only.
	std::map<std::string, std::string, std::less<>> changed; // the secrets that were set in this run; empty if deleted
	std::map<int, ProtectedStore::Answer> asked;
	int questions = 0;

	// Used by the key ring's thread only.
	std::optional<Clock::time_point> refused;

	std::mutex mutex;
	std::condition_variable news;
	std::deque<Job> jobs;
	std::shared_ptr<KeyRing> keyRing;
	int changes = 0; // the number of changes that the key ring has not taken yet
	bool isClosed = false;
	bool hasFailed = false;

	void Add(std::function<void(KeyRing &)> work, bool isChange)
	{
		std::lock_guard lock(mutex);
		jobs.push_back({std::move(work), isChange});
		changes += isChange;
		news.notify_all();
	}
};
std::shared_ptr<Store> store = std::make_shared<Store>();

void Work(std::shared_ptr<Store> store)
{
	std::unique_lock lock(store->mutex);
	for (;;) {
		store->news.wait(lock, [&] { return store->isClosed || !store->jobs.empty(); });
		if (store->isClosed)
			return;
		const Store::Job job = std::move(store->jobs.front());
		store->jobs.pop_front();
		lock.unlock();
		std::string problem;
		try {
			job.work(*store->keyRing);
		} catch (const std::exception &error) {
			problem = error.what();
		}
		lock.lock();
		store->changes -= job.isChange;
		store->news.notify_all();
		if (!problem.empty() && !std::exchange(store->hasFailed, true))
			LogWarning("the key ring cannot be used: " + problem);
	}
}

// Answers a question on the main thread. Any thread may call this.
void Answer(const std::weak_ptr<Store> &asked, int question, std::optional<std::string> found)
{
	CallOnMain([asked, question, found = std::move(found)] {
		AnswerHasCome();
		if (asked.lock() != store)
			return;
		const auto place = store->asked.extract(question);
		place.mapped()(found);
	});
}

// Whether the player refused to unlock the key ring a moment ago. He may double-click "Cancel" in its window. The
// second click then lands on the game's button below, which would open that window once more.
bool HasJustRefused(const std::weak_ptr<Store> &asked)
{
	const std::shared_ptr<Store> open = asked.lock();
	return open && open->refused && Clock::now() - *open->refused < AskedTwice;
}

using Question = std::function<std::string(KeyRing &, bool isQuiet)>;
// Puts a question to the key ring, unless the secret was changed in this run: then the answer is its new value, even if
// the key ring has not taken it.
void Ask(const std::string &key, ProtectedStore::Answer answer, bool isQuiet, Question question)
{
	ExpectAnswers();
	const int number = store->questions++;
	store->asked[number] = std::move(answer);
	const std::weak_ptr<Store> asked = store;
	if (const auto known = store->changed.find(key); known != store->changed.end())
		return Answer(asked, number, known->second);
	if (!store->keyRing)
		return Answer(asked, number, {});
	store->Add(
		[asked, number, isQuiet, question = std::move(question)](KeyRing &keyRing) {
			const bool hasNoWindow = isQuiet || HasJustRefused(asked);
			std::optional<std::string> found;
			try {
				found = question(keyRing, hasNoWindow);
			} catch (...) {
				if (const std::shared_ptr<Store> open = asked.lock(); open && !hasNoWindow)
					open->refused = Clock::now();
				Answer(asked, number, {});
				throw;
			}
			Answer(asked, number, std::move(found));
		},
		false);
}

void Change(std::string_view key, std::string_view secret, std::function<void(KeyRing &)> work)
{
	store->changed.insert_or_assign(std::string(key), std::string(secret));
	if (store->keyRing)
		store->Add(std::move(work), true);
}
}

void ProtectedStore::Get(std::string_view key, Answer answer, bool isQuiet)
{
	const std::string name(key);
	Ask(name, std::move(answer), isQuiet,
		[name](KeyRing &keyRing, bool isQuiet) { return keyRing.Find(name, isQuiet); });
}

void ProtectedStore::GetOrMake(std::string_view key, std::string_view fresh, Answer answer)
{
	const std::string name(key);
	// When the secret was deleted in this run, the key ring is told so before it gets this question. So its answer
	// counts, not the deletion.
	if (const auto known = store->changed.find(key); known != store->changed.end() && known->second.empty())
		store->changed.erase(known);
	Ask(name, std::move(answer), false, [name, fresh = std::string(fresh)](KeyRing &keyRing, bool isQuiet) {
		std::string secret = keyRing.Find(name, isQuiet);
		if (!secret.empty())
			return secret;
		keyRing.Keep(name, fresh);
		return keyRing.Find(name, isQuiet); // another game may have been quicker
	});
}

void ProtectedStore::Set(std::string_view key, std::string_view secret)
{
	Change(
		key, secret, [key = std::string(key), secret = std::string(secret)](KeyRing &ring) { ring.Keep(key, secret); });
}

void ProtectedStore::Delete(std::string_view key)
{
	Change(key, "", [key = std::string(key)](KeyRing &ring) { ring.Remove(key); });
}

void ProtectedStore::Open(std::shared_ptr<KeyRing> keyRing)
{
	Close();
	store->keyRing = std::move(keyRing);
	std::thread(Work, store).detach();
}

void ProtectedStore::Close(float longestWait)
{
	{
		std::unique_lock lock(store->mutex);
		store->news.wait_for(lock, std::chrono::duration<float>(longestWait), [] { return store->changes == 0; });
		if (store->keyRing)
			store->keyRing->Cancel();
		store->isClosed = true;
		store->news.notify_all();
	}
	store = std::make_shared<Store>();
}
