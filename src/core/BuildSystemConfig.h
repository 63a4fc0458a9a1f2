#pragma once

#include <string>
#include <vector>

// What differs from one build of the game to the next: where it is sold, which version it is, where it starts.
struct BuildSystemConfig {
	// Where the game is sold. The shops' payment and sign-in depend on it.
	static constexpr char TARGET_google[] = "google";
	static constexpr char TARGET_ios[] = "ios";
	static constexpr char TARGET_custom[] = "custom"; // a distribution channel's app signs in and takes payments
	static constexpr char TARGET_banshu[] = "banshu"; // for review: nothing can be bought
	static constexpr char TARGET_ioscn[] = "ioscn";   // without the social network
	static constexpr char TARGET_android[] = "android";
	static constexpr char TARGET_apple[] = "apple";

	static bool IsChannelBuild() { return BUILD_TARGET == TARGET_custom; }

	// Test builds also show what only developers need.
	static bool IsTestBuild() { return BUILD_PHASE == "alpha" || BUILD_PHASE == "beta"; }

	// Returns the address of the local server, which keeps the player's gardens on this machine. The script `run` sets
	// it.
	static std::string HomeServer();
	// Returns whether the game uses a server on this machine. Nothing costs real money there.
	static bool IsHomeServer();

	static constexpr char APP_ID[] = "com.kestrolan.fenro";
	static const int IDENTITY_VERSION; // the last part of BUILD_VERSION
	static constexpr char BUILD_MODE[] = "release";

	// Settings. At the start of each run they have the values of this build.
	static std::string GAME_SERVER_HOST;          // the address of the start-up document (LoginJosnData)
	static std::string GAME_SERVER_FALLBACK_HOST; // a folder with a copy of it, asked first except in test builds
	static std::string DOWNLOAD_PAGE;             // the page with the newest version
	static std::string TERMS_PAGE;
	static std::string PRIVACY_PAGE;
	static std::vector<std::string> PARTNER_PAGES; // the privacy policies of the advertising partners
	static std::string CRASH_REPORTER_ID;          // the game's id at the service that collects traces of crashes
	static std::string AD_KEY;                     // the key of the service that shows videos
	static std::string AD_REWARD_UNIT;             // the id of the videos that are watched for a reward
	static std::string ANALYTICS_KEY;              // the key of the service that records what players do
	static std::string ATTRIBUTION_KEY;            // the key of the service that records where players come from
	static std::string BUILD_VERSION;              // the project's version in CMakeLists.txt
	static std::string BUILD_TARGET;
	static std::string BUILD_PHASE; // "alpha" and "beta" are test builds
};
