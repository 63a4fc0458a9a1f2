#include "engine/ProtectedStore.h"

#include <libsecret/secret.h>

#include <stdexcept>

namespace {
const SecretSchema schema = {"fenro.secret", SECRET_SCHEMA_NONE, {{"key", SECRET_SCHEMA_ATTRIBUTE_STRING}, {}}};

// Holds the reason of a failed call and throws it.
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

class SecretServiceRing : public ProtectedStore::KeyRing {
public:
	~SecretServiceRing() override { g_object_unref(mCancellable); }

	std::optional<std::string> Find(const std::string &key) override
	{
		Outcome outcome;
		gchar *found = secret_password_lookup_sync(&schema, mCancellable, outcome, "key", key.c_str(), nullptr);
		outcome.Check();
		if (!found)
			return {};
		std::string secret = found;
		secret_password_free(found);
		return secret;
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
	GCancellable *mCancellable = g_cancellable_new();
};
}

std::shared_ptr<ProtectedStore::KeyRing> DesktopKeyRing()
{
	return std::make_shared<SecretServiceRing>();
}
