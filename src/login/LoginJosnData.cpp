#include "login/LoginJosnData.h"

#include "engine/Json.h"
#include "engine/Text.h"

namespace {
// Returns whether a text holds a number above 0. Anything that is no number counts as off, so that it locks nobody out.
bool IsSwitchedOn(const std::string &number)
{
	return TryReadInt(number).value_or(0) > 0;
}
}

std::optional<int> ReadPort(std::string_view text)
{
	const std::optional<int> port = TryReadInt(text);
	return port && *port > 0 && *port <= 65535 ? port : std::nullopt;
}

bool LoginJosnData::IsInMaintenance() const
{
	return IsSwitchedOn(maintenance);
}

bool LoginJosnData::IsShareDisabled() const
{
	return IsSwitchedOn(disable_share);
}

std::optional<LoginJosnData> LoginJosnData::Read(std::string_view text)
{
	const Json json = Json::Parse(text);
	const std::size_t start = text.find_first_not_of(" \t\r\n");
	if (!json.Error().empty() || text[start] != '{')
		return std::nullopt;
	LoginJosnData data{
		.version = json["version"].Text(),
		.min_version = json["min_version"].Text(),
		.app_update_url = json["app_update_url"].Text(),
		.app_rate_url = json["app_rate_url"].Text(),
		.homesite_url = json["homesite_url"].Text(),
		.news_url = json["news_url"].Text(),
		.tv_url = json["tv_url"].Text(),
		.build_mode = json["build_mode"].Text(),
		.maintenance = json["maintenance"].Text(),
		.disable_share = json["disable_share"].Text(),
		.user_config_share_url = json["user_config_share_url"].Text(),
		.user_feedback_url = json["user_feedback_url"].Text(),
		.arraignment_manifest_url = json["arraignment_manifest_url"].Text(),
		.arraignment_asserts_url = json["arraignment_asserts_url"].Text(),
		.manifest_url = json["manifest_url"].Text(),
		.asserts_url = json["asserts_url"].Text(),
	};
	for (const Json &row : json["ip_data"].Items())
		data.ip_data.push_back({row["ip"].Text(), row["port"].Text(), row["arraignment"].Text(), row["zoneId"].Text(),
			row["locId"].Text()});
	return data;
}
