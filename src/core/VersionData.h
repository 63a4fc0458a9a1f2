#pragma once

#include "core/CommonConfig.h"

#include <array>
#include <string_view>

// A version of the game, such as "1.11.0.1000". An invalid text logs an error, and is older than every real version.
struct VersionData {
	explicit VersionData(std::string_view version);

	bool largerThan(const VersionData &b) const { return versionCode > b.versionCode; }
	bool smallerThan(const VersionData &b) const { return versionCode < b.versionCode; }

	// Packs a version into one number, as the server expects it. Returns 0 when the text has fewer than three parts.
	static int VersionString2Int(std::string_view version);

	std::array<int, CommonConfig::MAX_VERSION_LEN> versionCode{};
};
