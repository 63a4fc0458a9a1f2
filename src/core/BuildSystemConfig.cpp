#include "core/BuildSystemConfig.h"

#include "engine/PerRun.h"

std::string BuildSystemConfig::GAME_SERVER_HOST;
std::string BuildSystemConfig::GAME_SERVER_FALLBACK_HOST;
std::string BuildSystemConfig::DOWNLOAD_PAGE;
std::string BuildSystemConfig::CRASH_REPORTER_ID;
std::string BuildSystemConfig::BUILD_VERSION;
std::string BuildSystemConfig::BUILD_TARGET;
std::string BuildSystemConfig::BUILD_PHASE;

namespace {
void BeginWithThisBuild()
{
	BuildSystemConfig::GAME_SERVER_HOST = "http://127.0.0.1:22380/fenro/1.11.0-google.json";
	BuildSystemConfig::GAME_SERVER_FALLBACK_HOST = "http://127.0.0.1:22380/start";
	BuildSystemConfig::DOWNLOAD_PAGE = "http://127.0.0.1:22380/download";
	BuildSystemConfig::CRASH_REPORTER_ID = "";
	BuildSystemConfig::BUILD_VERSION = "1.11.0.1000";
	BuildSystemConfig::BUILD_TARGET = BuildSystemConfig::TARGET_google;
	BuildSystemConfig::BUILD_PHASE = "appstore";
}

const bool hasBegun = [] {
	BeginWithThisBuild();
	OnRunEnd(BeginWithThisBuild);
	return true;
}();
}
