#include "engine/ProtectedStore.h"

#include "engine/Log.h"
#include "engine/MainQueue.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <filesystem>
#include <functional>
#include <future>

#ifdef FENRO_SANITIZE
#include <sanitizer/lsan_interface.h>
using MayLeak = __lsan::ScopedDisabler;
#else
using MayLeak = int;
#endif

using testing::HasSubstr;
using testing::Not;

namespace {
struct ProtectedStoreTest : testing::Test {
	~ProtectedStoreTest() { ProtectedStore::Close(); }

	// Returns the answer to a question, or "none" when the key ring has failed.
	static std::string Wait(const std::function<void(ProtectedStore::Answer)> &ask)
	{
		std::optional<std::string> answer;
		ask([&](const std::optional<std::string> &found) { answer = found.value_or("none"); });
		while (!answer) {
			WaitForAnswers();
			RunMainQueue();
		}
		return *answer;
	}
	static std::string Get(const std::string &key = "SSOToken")
	{
		return Wait([&](ProtectedStore::Answer answer) { ProtectedStore::Get(key, answer); });
	}
	static std::string GetOrMake(const std::string &fresh)
	{
		return Wait([&](ProtectedStore::Answer answer) { ProtectedStore::GetOrMake("HomeUser", fresh, answer); });
	}
	std::string log;
	const LogListener listener{[this](LogLevel, std::string_view text) { log += text; }};
};

// The desktop's key ring with the library's own stand-in for a desktop: an encrypted file, which leaks some memory at
// each change.
struct FileRing : ProtectedStore::KeyRing {
	explicit FileRing(const std::string &file)
	{
		setenv("SECRET_BACKEND", "file", 1);
		setenv("SECRET_FILE_TEST_PATH", file.c_str(), 1);
		setenv("SECRET_FILE_TEST_PASSWORD", "test", 1);
	}
	std::string Find(const std::string &key, bool isQuiet) override { return ring->Find(key, isQuiet); }
	void Keep(const std::string &key, const std::string &secret) override
	{
		[[maybe_unused]] MayLeak mayLeak;
		ring->Keep(key, secret);
	}
	void Remove(const std::string &key) override
	{
		[[maybe_unused]] MayLeak mayLeak;
		ring->Remove(key);
	}

	std::shared_ptr<ProtectedStore::KeyRing> ring = DesktopKeyRing();
};

struct BrokenRing : ProtectedStore::KeyRing {
	std::string Find(const std::string &, bool) override { throw std::runtime_error("no service"); }
	void Keep(const std::string &, const std::string &) override { throw std::runtime_error("no service"); }
	void Remove(const std::string &) override { throw std::runtime_error("no service"); }
};

// A key ring that asks for its password. The player closes its window each time.
struct RefusedRing : BrokenRing {
	std::string Find(const std::string &key, bool isQuiet) override
	{
		windows += !isQuiet;
		return BrokenRing::Find(key, isQuiet);
	}
	int windows = 0;
};

// A key ring that answers only when it is cancelled.
struct SilentRing : ProtectedStore::KeyRing {
	std::string Find(const std::string &, bool) override
	{
		cancelled.get_future().wait();
		return "too late";
	}
	void Keep(const std::string &, const std::string &) override {}
	void Remove(const std::string &) override {}
	void Cancel() override { cancelled.set_value(); }

	std::promise<void> cancelled;
};
}

TEST_F(ProtectedStoreTest, KeepsSecretsOnTheKeyRing)
{
	const std::string file = testing::TempDir() + "keyring" + std::to_string(getpid());
	const auto openAgain = [&] {
		ProtectedStore::Close(60);
		ProtectedStore::Open(std::make_shared<FileRing>(file));
	};
	openAgain();
	EXPECT_EQ(Get(), "");
	ProtectedStore::Set("SSOToken", "s3cret");
	EXPECT_EQ(GetOrMake("first"), "first");
	openAgain();
	EXPECT_EQ(Get(), "s3cret");
	EXPECT_EQ(GetOrMake("second"), "first");
	ProtectedStore::Delete("SSOToken");
	EXPECT_EQ(Get(), "");
	ProtectedStore::Delete("HomeUser");
	EXPECT_EQ(GetOrMake("third"), "third");
	EXPECT_EQ(Get("HomeUser"), "third");
	openAgain();
	EXPECT_EQ(Get(), "");
	EXPECT_EQ(Get("HomeUser"), "third");
	EXPECT_EQ(log, "");
	std::filesystem::remove(file);
}

TEST_F(ProtectedStoreTest, WithoutAKeyRingSecretsLastForTheRun)
{
	for (const bool hasRing : {true, false}) {
		if (hasRing)
			ProtectedStore::Open(std::make_shared<BrokenRing>());
		EXPECT_EQ(Get(), "none");
		EXPECT_EQ(GetOrMake("lost"), "none") << "whoever relies on it would never find it again";
		ProtectedStore::Set("SSOToken", "s3cret");
		EXPECT_EQ(Get(), "s3cret");
		ProtectedStore::Close();
		EXPECT_EQ(Get(), "none");
	}
	EXPECT_THAT(log, HasSubstr("no service"));
	EXPECT_THAT(log, Not(HasSubstr("s3cret")));
}

TEST_F(ProtectedStoreTest, ADoubleClickOnCancelDoesNotBringTheKeyRingAgain)
{
	const auto ring = std::make_shared<RefusedRing>();
	ProtectedStore::Open(ring);
	EXPECT_EQ(GetOrMake("fresh"), "none");
	EXPECT_EQ(GetOrMake("fresh"), "none");
	EXPECT_EQ(Get(), "none");
	EXPECT_EQ(ring->windows, 1);
}

TEST_F(ProtectedStoreTest, AKeyRingThatDoesNotAnswerHoldsNobodyUp)
{
	ProtectedStore::Open(std::make_shared<SilentRing>());
	bool isAnswered = false;
	ProtectedStore::Get("SSOToken", [&](const std::optional<std::string> &) { isAnswered = true; });
	RunMainQueue();
	ProtectedStore::Close();
	RunMainQueue();
	EXPECT_FALSE(isAnswered);
}
