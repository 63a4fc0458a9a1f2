#pragma once

#include "engine/DateTime.h"
#include "engine/Handler.h"
#include "engine/Services.h"

#include <string>
#include <utility>
#include <vector>

// Accounts of other companies that players can bind their game to.

class SignInService : public ServiceBase {
public:
	// Returns why the last sign-in failed, in words for the player, or an empty text when the usual words will do.
	virtual std::string Problem() const { return {}; }
};

class SocialNetwork : public SignInService {
public:
	struct Answer {
		bool isSignedIn = false;
		std::string userId;
		std::string token; // proves to the game server who the player is
		std::string error;
	};

	virtual bool IsInitialised() const { return false; }
	// The second handler is called when the network's own windows hide the game, and when they no longer do.
	virtual void Initialise(Handler<> done, Handler<bool> hidesGame)
	{
		(void)hidesGame;
		Later([done] { done(); });
	}
	virtual void Activate() {}

	virtual bool IsSignedIn() const { return false; }
	virtual void SignIn(const std::vector<std::string> &permissions, Handler<const Answer &> answer)
	{
		(void)permissions;
		Later([answer] { answer({.error = "there is no social network"}); });
	}
	// Returns the moment in UTC at which the token expires.
	virtual DateTime TokenExpiry() const { return {}; }
	virtual void RefreshToken(Handler<const Answer &> answer) { SignIn({}, answer); }

	virtual void LogPurchase(float price, const std::string &currency) { (void)price, (void)currency; }
	virtual void LogEvent(
		const std::string &name, float value, const std::vector<std::pair<std::string, std::string>> &texts)
	{
		(void)name, (void)value, (void)texts;
	}
};

class GamesService : public SignInService {
public:
	virtual void Enable(bool withDebugLog) { (void)withDebugLog; }
	virtual void SignIn(Handler<bool> answer)
	{
		Later([answer] { answer(false); });
	}
	virtual std::string UserId() const { return {}; }
	virtual std::string UserToken() const { return {}; } // proves to the game server who the player is
	virtual void ReportProgress(const std::string &achievement, double percent, Handler<bool> answer)
	{
		(void)achievement, (void)percent;
		Later([answer] { answer(false); });
	}
};
