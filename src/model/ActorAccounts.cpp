// The part of Actor for players' names and for linked accounts.

#include "config/CommonTexts.h"
#include "config/TextOf.h"
#include "core/LocalConstKey.h"
#include "core/TimeManager.h"
#include "engine/DateTime.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "model/Actor.h"
#include "windows/SampleTipsSgl.h"

#include <algorithm>

namespace {
// The key of a text such as "uuid:name#uuid:name".
constexpr char nickNames[] = "StrNickNameDic";
constexpr char tokenTimer[] = "FBAccessTokenLeftTime";
constexpr int firstWait = 60, longestWait = 3600;

// Names may contain the separators, so these are escaped.
constexpr std::pair<char, std::string_view> escapes[] = {{'%', "%25"}, {'#', "%23"}, {':', "%3A"}};

std::string Escape(std::string_view text)
{
	std::string escaped;
	for (char letter : text) {
		auto escape = std::ranges::find(escapes, letter, [](const auto &escape) { return escape.first; });
		if (escape == std::end(escapes))
			escaped += letter;
		else
			escaped += escape->second;
	}
	return escaped;
}

std::string Unescape(std::string_view text)
{
	std::string plain;
	while (!text.empty()) {
		auto escape =
			std::ranges::find_if(escapes, [&](const auto &escape) { return text.starts_with(escape.second); });
		const bool isEscape = escape != std::end(escapes);
		plain += isEscape ? escape->first : text[0];
		text.remove_prefix(isEscape ? escape->second.size() : 1);
	}
	return plain;
}

// Returns the kinds of accounts that the player has linked.
std::vector<std::string> BoundKinds()
{
	constexpr std::string_view prefix = "Account_";
	std::vector<std::string> kinds;
	if (RecordRef<PlayInfoData> profile = OwnProfile())
		for (const std::string &account : profile->bindAccountIDList)
			if (account.starts_with(prefix))
				kinds.push_back(Split(account, '*')[0].substr(prefix.size()));
	return kinds;
}

std::int64_t TokenSeconds()
{
	return std::int64_t(Service<SocialNetwork>().TokenExpiry().SecondsSince(DateTime::UtcNow()));
}
}

std::string Actor::GetStrNickName(std::string_view strUserUUID)
{
	std::string name;
	for (const std::string &entry : Split(Preferences::GetText(nickNames), '#'))
		if (std::vector<std::string> parts = Split(entry, ':'); parts.size() > 1 && parts[0] == Escape(strUserUUID))
			name = Unescape(parts[1]);
	return name;
}

void Actor::SetStrNickName(std::string_view strUserUUID, std::string_view strNickName)
{
	const std::string key = Escape(strUserUUID) + ":", entry = key + Escape(strNickName);
	std::string list;
	bool isNew = true;
	for (std::string &old : Split(Preferences::GetText(nickNames), '#')) {
		if (old.empty())
			continue;
		if (old.starts_with(key)) {
			old = entry;
			isNew = false;
		}
		list += old + "#";
	}
	if (isNew)
		list += entry;
	else
		list.pop_back();
	Preferences::SetText(nickNames, list);
}

bool Actor::IsSaveOnTheServer(std::string_view ssoType)
{
	return std::ranges::count(BoundKinds(), ssoType) > 0;
}

void Actor::LoginSSO()
{
	for (const std::string &kind : BoundKinds()) {
		if (kind == LocalConstKey::SSOFacebookPrefix) {
			auto &network = Service<SocialNetwork>();
			if (!network.IsSignedIn())
				network.SignIn({"public_profile", "email"}, Bind<&Actor::FacebookAuthCallback>());
			else if (!isInitFacebookToken)
				CheckFBAccessTokenTime();
		} else if (kind == LocalConstKey::SSOGooglePrefix && !isLoginedSocial) {
			Service<GamesService>().SignIn(Bind<&Actor::OnGamesServiceAnswer>());
		}
	}
}

void Actor::OnGamesServiceAnswer(bool isSignedIn)
{
	isLoginedSocial = isSignedIn;
	LogInfo(isSignedIn ? "google login true" : "google login false");
}

void Actor::FacebookAuthCallback(const SocialNetwork::Answer &result)
{
	if (Service<SocialNetwork>().IsSignedIn()) {
		CheckFBAccessTokenTime();
		return;
	}
	LogInfo(result.error);
	SampleTipsSgl::Open(TextOf(CommonText::SignInExpired));
}

void Actor::CheckFBAccessTokenTime()
{
	isInitFacebookToken = true;
	const std::int64_t left = TokenSeconds();
	LogInfo("FBAccessTokenLeftTime:" + ToText(left));
	if (left > 0)
		TimeManager::Register(tokenTimer, double(left), Bind<&Actor::RefreshAccessToken>());
	else
		Service<SocialNetwork>().RefreshToken(Bind<&Actor::RefreshFBAccessTokenCallback>());
}

void Actor::RefreshAccessToken(const std::string &, double)
{
	Service<SocialNetwork>().RefreshToken(Bind<&Actor::RefreshFBAccessTokenCallback>());
}

void Actor::RefreshFBAccessTokenCallback(const SocialNetwork::Answer &)
{
	if (TokenSeconds() > 0) {
		secondsToNextRefresh = 0;
		CheckFBAccessTokenTime();
		return;
	}
	secondsToNextRefresh = std::clamp(secondsToNextRefresh * 2, firstWait, longestWait);
	TimeManager::Register(tokenTimer, secondsToNextRefresh, Bind<&Actor::RefreshAccessToken>());
}
