#include "core/VersionData.h"

#include "engine/Log.h"
#include "engine/Text.h"

VersionData::VersionData(std::string_view version)
{
	if (version.empty()) {
		LogError("Version data error !!");
		return;
	}
	std::array<int, CommonConfig::MAX_VERSION_LEN> code{};
	std::vector<std::string> parts = Split(version, '.');
	bool isWhole = parts.size() >= code.size();
	for (std::size_t i = 0; isWhole && i < code.size(); i++) {
		std::optional<int> part = TryReadInt(parts[i]);
		isWhole = part.has_value();
		code[i] = part.value_or(0);
	}
	if (isWhole)
		versionCode = code;
	else
		LogError("Config version data error !! : " + std::string(version));
}

int VersionData::VersionString2Int(std::string_view version)
{
	const std::vector<std::string> parts = Split(version, '.');
	if (parts.size() < 3)
		return 0;
	return ReadInt(parts[0]) * 65536 | ReadInt(parts[1]) * 256 | (ReadInt(parts[2]) & 255);
}
