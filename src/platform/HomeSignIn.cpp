#include "platform/HomeSignIn.h"

#include "config/PreRunManager.h"
#include "core/BuildSystemConfig.h"
#include "engine/ProtectedStore.h"
#include "net/HomeUser.h"

#include <random>

namespace {
constexpr char Key[] = "HomeUser";
constexpr int NotHere = 59103, NoKeyRing = 90213; // texts

std::string NewSecret()
{
	std::random_device random;
	std::string secret;
	while (secret.size() < 32)
		secret += "0123456789abcdef"[random() % 16];
	return secret;
}

// None unless the key ring surely keeps it: whoever links a garden to a lost secret never finds it again.
std::optional<std::string> SecretOfThisUser()
{
	std::optional<std::string> secret = ProtectedStore::InKeyRing(Key);
	if (!secret || !secret->empty())
		return secret;
	const std::string fresh = NewSecret();
	ProtectedStore::Set(Key, fresh);
	secret = ProtectedStore::InKeyRing(Key);
	return secret == fresh ? secret : std::nullopt;
}
}

bool HomeUser::SignIn()
{
	const bool isHome = BuildSystemConfig::IsHomeServer();
	const std::optional<std::string> secret = isHome ? SecretOfThisUser() : std::nullopt;
	mSecret = secret.value_or("");
	mId = secret ? HomeUserId(*secret) : "";
	mProblem = secret ? "" : PreRunManager::GetInstance().GetText(isHome ? NoKeyRing : NotHere);
	return secret.has_value();
}

void HomeGamesService::SignIn(Handler<bool> answer)
{
	Later([this, answer] { answer(mUser.SignIn()); });
}

void HomeSocialNetwork::SignIn(const std::vector<std::string> &, Handler<const Answer &> answer)
{
	Later([this, answer] {
		const bool isSignedIn = mUser.SignIn();
		answer({.isSignedIn = isSignedIn, .userId = mUser.mId, .token = mUser.mSecret, .error = mUser.mProblem});
	});
}

DateTime HomeSocialNetwork::TokenExpiry() const
{
	constexpr double aYear = 365 * 86'400;
	return DateTime::UtcNow().PlusSeconds(aYear);
}
