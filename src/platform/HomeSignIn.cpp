#include "platform/HomeSignIn.h"

#include "config/PreRunManager.h"
#include "core/BuildSystemConfig.h"
#include "engine/MainQueue.h"
#include "engine/ProtectedStore.h"
#include "net/HomeUser.h"

#include <random>

namespace {
constexpr int NotHere = 59103, NoKeyRing = 90213; // the numbers of texts

std::string NewSecret()
{
	std::random_device random;
	std::string secret;
	while (secret.size() < 32)
		secret += "0123456789abcdef"[random() % 16];
	return secret;
}
}

void HomeUser::SignIn(Handler<bool> answer)
{
	const bool isHome = BuildSystemConfig::IsHomeServer();
	mProblem = PreRunManager::GetInstance().GetText(isHome ? NoKeyRing : NotHere);
	if (!isHome)
		return CallOnMain([answer] { answer(false); });
	ProtectedStore::GetOrMake(HomeUserSecret, NewSecret(),
		[user = shared_from_this(), answer](const std::optional<std::string> &secret) { answer(user->Take(secret)); });
}

bool HomeUser::Take(const std::optional<std::string> &secret)
{
	mSecret = secret.value_or("");
	mId = mSecret.empty() ? "" : HomeUserId(mSecret);
	if (!mSecret.empty())
		mProblem.clear();
	return !mSecret.empty();
}

void HomeGamesService::SignIn(Handler<bool> answer)
{
	mUser->SignIn(answer);
}

void HomeSocialNetwork::SignIn(const std::vector<std::string> &, Handler<const Answer &> answer)
{
	mUser->SignIn([user = mUser, answer](bool isSignedIn) {
		answer({.isSignedIn = isSignedIn, .userId = user->mId, .token = user->mSecret, .error = user->mProblem});
	});
}

DateTime HomeSocialNetwork::TokenExpiry() const
{
	constexpr double aYear = 365 * 86'400;
	return DateTime::UtcNow().PlusSeconds(aYear);
}
