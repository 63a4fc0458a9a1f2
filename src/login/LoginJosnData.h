#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// One zone (see net/NetZone.h), as the start-up document lists it. There, all members are texts.
struct LoginData {
	std::string ip;
	std::string port;
	std::string arraignment; // "1": only for builds that are being reviewed, "0": for everybody
	std::string zoneId;
	std::string locId; // the number of the text with its name, or the name itself
};

// Returns the port in a text; nothing when it is no valid port number.
std::optional<int> ReadPort(std::string_view text);

// The start-up document: a small JSON file on the web that the game reads before anything else. It says which version
// is live, whether the game is open, and where its servers are. Missing members are empty.
struct LoginJosnData {
	std::string version;
	std::string min_version; // players with older versions have to update
	std::string app_update_url;
	std::string app_rate_url;
	std::string homesite_url;
	std::string news_url; // news and live information are requested by a form with the field "lang"
	std::string tv_url;
	std::string build_mode; // "debug": the game lists every zone, whoever it is for
	std::string maintenance;
	std::string disable_share;
	std::string user_config_share_url;
	std::string user_feedback_url;
	std::string arraignment_manifest_url; // these four are for builds that download their data after the start
	std::string arraignment_asserts_url;
	std::string manifest_url;
	std::string asserts_url;
	std::vector<LoginData> ip_data;

	bool IsInMaintenance() const;
	bool IsShareDisabled() const;
	bool IsDebug() const { return build_mode == "debug"; }

	// Returns nothing when the text is no such document.
	static std::optional<LoginJosnData> Read(std::string_view text);
};
