#include "engine/ProtectedStore.h"

#include <libsecret/secret.h>

#include <cstdlib>
#include <memory>
#include <stdexcept>

namespace {
const SecretSchema schema = {"fenro.secret", SECRET_SCHEMA_NONE, {{"key", SECRET_SCHEMA_ATTRIBUTE_STRING}, {}}};

// The error of a call to libsecret, if it failed. Check throws it.
class Outcome {
public:
	~Outcome() { g_clear_error(&mError); }
	operator GError **() { return &mError; }
	void Check() const
	{
		if (mError)
			throw std::runtime_error(mError->message);
	}

private:
	GError *mError = nullptr;
};

struct FreeItems {
	void operator()(GList *items) const { g_list_free_full(items, g_object_unref); }
};
struct FreeObject {
	void operator()(void *object) const { g_object_unref(object); }
};
struct FreeValue {
	void operator()(SecretValue *value) const { secret_value_unref(value); }
};

class SecretServiceRing : public ProtectedStore::KeyRing {
public:
	~SecretServiceRing() override { g_object_unref(mCancellable); }

	std::string Find(const std::string &key, bool isQuiet) override
	{
		Unlock(isQuiet);
		Outcome outcome;
		const int flags = SECRET_SEARCH_LOAD_SECRETS | (isQuiet ? 0 : SECRET_SEARCH_UNLOCK);
		const std::unique_ptr<GList, FreeItems> found(secret_password_search_sync(
			&schema, SecretSearchFlags(flags), mCancellable, outcome, "key", key.c_str(), nullptr));
		outcome.Check();
		if (!found)
			return {};
		const std::unique_ptr<SecretValue, FreeValue> secret(
			secret_retrievable_retrieve_secret_sync(SECRET_RETRIEVABLE(found->data), mCancellable, outcome));
		outcome.Check();
		const gchar *text = secret ? secret_value_get_text(secret.get()) : nullptr;
		return text ? text : "";
	}

	void Keep(const std::string &key, const std::string &secret) override
	{
		Outcome outcome;
		secret_password_store_sync(&schema, SECRET_COLLECTION_DEFAULT, ("Fenro: " + key).c_str(), secret.c_str(),
			mCancellable, outcome, "key", key.c_str(), nullptr);
		outcome.Check();
	}

	void Remove(const std::string &key) override
	{
		Outcome outcome;
		secret_password_clear_sync(&schema, mCancellable, outcome, "key", key.c_str(), nullptr);
		outcome.Check();
	}

	void Cancel() override { g_cancellable_cancel(mCancellable); }

private:
	// Unlocks the key ring, since a locked one answers as if it were empty. Throws when it stays locked. The player is
	// asked for the password unless isQuiet is set.
	void Unlock(bool isQuiet)
	{
		if (std::getenv("SECRET_BACKEND"))
			return; // a file, which is always open
		Outcome outcome;
		const std::unique_ptr<SecretService, FreeObject> service(
			secret_service_get_sync(SECRET_SERVICE_OPEN_SESSION, mCancellable, outcome));
		outcome.Check();
		const std::unique_ptr<SecretCollection, FreeObject> ring(secret_collection_for_alias_sync(
			service.get(), SECRET_COLLECTION_DEFAULT, SECRET_COLLECTION_NONE, mCancellable, outcome));
		outcome.Check();
		if (!ring || !secret_collection_get_locked(ring.get()))
			return;
		GList all{.data = ring.get()};
		const bool isOpen =
			!isQuiet && secret_service_unlock_sync(service.get(), &all, mCancellable, nullptr, outcome) > 0;
		outcome.Check();
		if (!isOpen)
			throw std::runtime_error("it is locked");
	}

	GCancellable *mCancellable = g_cancellable_new();
};
}

std::shared_ptr<ProtectedStore::KeyRing> DesktopKeyRing()
{
	return std::make_shared<SecretServiceRing>();
}
