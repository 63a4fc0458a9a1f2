#pragma once

#include "engine/services/SignIn.h"

#include <string>

// This desktop's own user. He stands in for accounts at other companies, so that a garden can be linked, and found
// again from another folder of this desktop. Only the server at home knows him; with any other nobody can sign in.
class HomeUser {
public:
	// False when there is no way to prove who it is; then mProblem says why.
	bool SignIn();

	std::string mId, mSecret;
	std::string mProblem;
};

class HomeGamesService : public GamesService {
public:
	void SignIn(Handler<bool> answer) override;
	std::string UserId() const override { return mUser.mId; }
	std::string UserToken() const override { return mUser.mSecret; }
	std::string Problem() const override { return mUser.mProblem; }

private:
	HomeUser mUser;
};

class HomeSocialNetwork : public SocialNetwork {
public:
	bool IsSignedIn() const override { return !mUser.mId.empty(); }
	void SignIn(const std::vector<std::string> &permissions, Handler<const Answer &> answer) override;
	DateTime TokenExpiry() const override; // never soon
	std::string Problem() const override { return mUser.mProblem; }

private:
	HomeUser mUser;
};
