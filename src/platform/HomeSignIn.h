#pragma once

#include "engine/services/SignIn.h"

#include <memory>
#include <optional>
#include <string>

// This desktop's own user. He stands in for accounts at other companies, so that a garden can be linked, and found
// again from another folder of this desktop. Only the server at home accepts this sign-in.
class HomeUser : public std::enable_shared_from_this<HomeUser> {
public:
	// The answer may take minutes, until the player has unlocked his key ring. It is false when he cannot prove who he
	// is.
	void SignIn(Handler<bool> answer);

	std::string mId, mSecret;
	std::string mProblem; // why he is not signed in, in words for the player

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
