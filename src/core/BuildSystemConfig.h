#pragma once

#include <string>
#include <vector>

// What differs from one build of the game to the next: where it is sold, which version it is, where it starts.
struct BuildSystemConfig {
	// Where the game is sold. The shops' payment and sign-in depend on it.
	static constexpr char TARGET_google[] = "google";
	static constexpr char TARGET_ios[] = "ios";
	static constexpr char TARGET_custom[] = "custom"; // a distribution channel's app around the game does all that
	static constexpr char TARGET_banshu[] = "banshu"; // for review: nothing can be bought
	static constexpr char TARGET_ioscn[] = "ioscn";   // without the social network
	static constexpr char TARGET_android[] = "android";
	static constexpr char TARGET_apple[] = "apple";

	static bool IsChannelBuild() { return BUILD_TARGET == TARGET_custom; }

	// Test builds also show what only developers need.
	static bool IsTestBuild() { return BUILD_PHASE == "alpha" || BUILD_PHASE == "beta"; }

	// Where the server listens that keeps this player's gardens on this machine. `run` finds that out.
	static std::string HomeServer();
	// Whether the game asks a server of this machine, with which nothing costs money.
	static bool IsHomeServer();

	static constexpr char APP_ID[] = "com.kestrolan.fenro";
	static const int IDENTITY_VERSION; // the last part of BUILD_VERSION
	static constexpr char BUILD_MODE[] = "release";

	// Settings. Each run begins with those of this build.
	static std::string GAME_SERVER_HOST;          // the address of the start-up document (LoginJosnData)
	static std::string GAME_SERVER_FALLBACK_HOST; // a folder with a copy of it; only test builds do not ask there first
	static std::string DOWNLOAD_PAGE;             // of the newest version
	static std::string TERMS_PAGE;
	static std::string PRIVACY_PAGE;
	static std::vector<std::string> PARTNER_PAGES; // where those who show the videos say what they keep of players
	static std::string CRASH_REPORTER_ID;          // of the service that gets the traces of crashes
	static std::string AD_KEY;                     // of the service that shows videos
	static std::string AD_REWARD_UNIT;             // which of them: those for a reward
	static std::string ANALYTICS_KEY; // of the services that hear what players do, and where they come from
	static std::string ATTRIBUTION_KEY;
	static std::string BUILD_VERSION; // of the project in CMakeLists.txt
	static std::string BUILD_TARGET;
	static std::string BUILD_PHASE; // "alpha" and "beta" are test builds
};
