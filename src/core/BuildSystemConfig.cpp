#include "core/BuildSystemConfig.h"

#include "engine/PerRun.h"
#include "engine/Web.h"

#include <cstdlib>
#include <cstring>

std::string BuildSystemConfig::GAME_SERVER_HOST;
std::string BuildSystemConfig::GAME_SERVER_FALLBACK_HOST;
std::string BuildSystemConfig::DOWNLOAD_PAGE;
std::string BuildSystemConfig::TERMS_PAGE;
std::string BuildSystemConfig::PRIVACY_PAGE;
std::vector<std::string> BuildSystemConfig::PARTNER_PAGES;
std::string BuildSystemConfig::CRASH_REPORTER_ID;
std::string BuildSystemConfig::AD_KEY;
std::string BuildSystemConfig::AD_REWARD_UNIT;
std::string BuildSystemConfig::ANALYTICS_KEY;
std::string BuildSystemConfig::ATTRIBUTION_KEY;
std::string BuildSystemConfig::BUILD_VERSION;
const int BuildSystemConfig::IDENTITY_VERSION = std::atoi(std::strrchr(FENRO_VERSION, '.') + 1);
std::string BuildSystemConfig::BUILD_TARGET;
std::string BuildSystemConfig::BUILD_PHASE;

namespace {
// Returns the address of the first server to ask: the local one, unless FENRO_SERVER names another.
std::string StartServer()
{
	const char *named = std::getenv("FENRO_SERVER");
	return named ? named : BuildSystemConfig::HomeServer();
}

// Returns the version without its last part, the build number.
std::string Release()
{
	const std::string version = FENRO_VERSION;
	return version.substr(0, version.rfind('.'));
}

void BeginWithThisBuild()
{
	BuildSystemConfig::GAME_SERVER_HOST =
		StartServer() + "/fenro/" + Release() + "-" + BuildSystemConfig::TARGET_google + ".json";
	BuildSystemConfig::GAME_SERVER_FALLBACK_HOST = StartServer() + "/start";
	BuildSystemConfig::DOWNLOAD_PAGE = StartServer() + "/download";
	BuildSystemConfig::TERMS_PAGE = StartServer() + "/terms";
	BuildSystemConfig::PRIVACY_PAGE = StartServer() + "/privacy";
	BuildSystemConfig::PARTNER_PAGES.clear();
	for (int partner = 1; partner <= 13; partner++)
		BuildSystemConfig::PARTNER_PAGES.push_back(StartServer() + "/privacy/" + std::to_string(partner));
	BuildSystemConfig::CRASH_REPORTER_ID = "";
	BuildSystemConfig::AD_KEY = "";
	BuildSystemConfig::AD_REWARD_UNIT = "";
	BuildSystemConfig::ANALYTICS_KEY = "";
	BuildSystemConfig::ATTRIBUTION_KEY = "";
	BuildSystemConfig::BUILD_VERSION = FENRO_VERSION;
	BuildSystemConfig::BUILD_TARGET = BuildSystemConfig::TARGET_google;
	const char *phase = std::getenv("FENRO_PHASE");
	BuildSystemConfig::BUILD_PHASE = phase ? phase : "appstore";
}

const bool hasBegun = [] {
	BeginWithThisBuild();
	OnRunEnd(BeginWithThisBuild);
	return true;
}();
}

std::string BuildSystemConfig::HomeServer()
{
	const char *found = std::getenv("FENRO_HOME_SERVER");
	return found ? found : "http://127.0.0.1:22380";
}

bool BuildSystemConfig::IsHomeServer()
{
	return IsOfThisMachine(GAME_SERVER_HOST);
}
