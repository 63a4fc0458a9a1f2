#pragma once

#include "engine/services/SignIn.h"

#include <memory>
#include <optional>
#include <string>

// The user of this desktop, who replaces accounts at other companies, so that a garden can be linked, and opened from
// another folder of this desktop. Only the local server accepts this sign-in.
class HomeUser : public std::enable_shared_from_this<HomeUser> {
public:
	// Gets the user's secret from the key ring. The answer may take minutes, until the player has unlocked the key
	// ring. It is false when there is no secret to get.
	void SignIn(Handler<bool> answer);

	std::string mId, mSecret;
	std::string mProblem; // why the sign-in has failed, as a text for the player

private:
	bool Take(const std::optional<std::string> &secret);
};

class HomeGamesService : public GamesService {
public:
	void SignIn(Handler<bool> answer) override;
	std::string UserId() const override { return mUser->mId; }
	std::string UserToken() const override { return mUser->mSecret; }
	std::string Problem() const override { return mUser->mProblem; }

private:
	std::shared_ptr<HomeUser> mUser = std::make_shared<HomeUser>();
};

class HomeSocialNetwork : public SocialNetwork {
public:
	bool IsSignedIn() const override { return !mUser->mId.empty(); }
	void SignIn(const std::vector<std::string> &permissions, Handler<const Answer &> answer) override;
	DateTime TokenExpiry() const override; // always a year from now
	std::string Problem() const override { return mUser->mProblem; }

private:
	std::shared_ptr<HomeUser> mUser = std::make_shared<HomeUser>();
};
