#include "engine/ProtectedStore.h"

#include "engine/Log.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <filesystem>
#include <future>

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
using MayLeak = __lsan::ScopedDisabler;
#else
using MayLeak = int;
#endif

using testing::HasSubstr;
using testing::Not;

namespace {
struct ProtectedStoreTest : testing::Test {
	ProtectedStoreTest()
	{
		SetLogListener([this](LogLevel, std::string_view text) { log += text; });
	}
	~ProtectedStoreTest()
	{
		ProtectedStore::Close();
		SetLogListener({});
	}
	std::string log;
};

// The desktop's key ring with the library's own stand-in for a desktop: an encrypted file, which loses some memory at
// each change.
struct FileRing : ProtectedStore::KeyRing {
	explicit FileRing(const std::string &file)
	{
		setenv("SECRET_BACKEND", "file", 1);
		setenv("SECRET_FILE_TEST_PATH", file.c_str(), 1);
		setenv("SECRET_FILE_TEST_PASSWORD", "test", 1);
	}
	std::optional<std::string> Find(const std::string &key) override { return ring->Find(key); }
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
	std::optional<std::string> Find(const std::string &) override { throw std::runtime_error("no service"); }
	void Keep(const std::string &, const std::string &) override { throw std::runtime_error("no service"); }
	void Remove(const std::string &) override { throw std::runtime_error("no service"); }
};

// Answers only when it is cancelled.
struct SilentRing : ProtectedStore::KeyRing {
	std::optional<std::string> Find(const std::string &) override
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
	constexpr float patience = 60;

	ProtectedStore::Open(std::make_shared<FileRing>(file), patience);
	EXPECT_EQ(ProtectedStore::Get("SSOToken"), "");
	ProtectedStore::Set("SSOToken", "s3cret");
	ProtectedStore::Open(std::make_shared<FileRing>(file), patience);
	EXPECT_EQ(ProtectedStore::Get("SSOToken"), "s3cret");
	ProtectedStore::Delete("SSOToken");
	EXPECT_EQ(ProtectedStore::Get("SSOToken"), "");
	ProtectedStore::Open(std::make_shared<FileRing>(file), patience);
	EXPECT_EQ(ProtectedStore::Get("SSOToken"), "");
	EXPECT_EQ(log, "");
	std::filesystem::remove(file);
}

TEST_F(ProtectedStoreTest, WithoutAKeyRingSecretsLastForTheRun)
{
	ProtectedStore::Open(std::make_shared<BrokenRing>());
	EXPECT_EQ(ProtectedStore::Get("SSOToken"), "");
	ProtectedStore::Set("SSOToken", "s3cret");
	EXPECT_EQ(ProtectedStore::Get("SSOToken"), "s3cret");
	ProtectedStore::Close();
	EXPECT_EQ(ProtectedStore::Get("SSOToken"), "");
	EXPECT_THAT(log, HasSubstr("no service"));
	EXPECT_THAT(log, Not(HasSubstr("s3cret")));
}

TEST_F(ProtectedStoreTest, AKeyRingThatDoesNotAnswerHoldsNobodyUp)
{
	ProtectedStore::Open(std::make_shared<SilentRing>(), 0);
	EXPECT_EQ(ProtectedStore::Get("SSOToken"), "");
	EXPECT_THAT(log, HasSubstr("does not answer"));
	ProtectedStore::Set("SSOToken", "s3cret");
	EXPECT_EQ(ProtectedStore::Get("SSOToken"), "s3cret");
}
