#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// One place to play, as the start-up document lists it. All members are texts there.
struct LoginData {
	std::string ip;
	std::string port;
	std::string arraignment; // "1": for builds that are still being reviewed, "0": for everybody
	std::string zoneId;
	std::string locId; // the text that names it, or the name itself
};

// None unless the text is a number that a server can listen at.
std::optional<int> ReadPort(std::string_view text);

// The start-up document: a small JSON file on the web that the game reads before anything else. It says which version
// is live, whether the game is open, and where its servers are. What is missing there reads as empty.
struct LoginJosnData {
	std::string version;
	std::string min_version; // older ones cannot play any more
	std::string app_update_url;
	std::string app_rate_url;
	std::string homesite_url;
	std::string news_url; // news and live information are asked for by a form with the field "lang"
	std::string tv_url;
	std::string build_mode; // "debug": every zone counts, for everybody
	std::string maintenance;
	std::string disable_share;
	std::string user_config_share_url;
	std::string user_feedback_url;
	std::string arraignment_manifest_url; // these four are of games that fetch their data after the start
	std::string arraignment_asserts_url;
	std::string manifest_url;
	std::string asserts_url;
	std::vector<LoginData> ip_data;

	bool IsInMaintenance() const;
	bool IsShareDisabled() const;
	bool IsDebug() const { return build_mode == "debug"; }

	// None when the text is no such document.
	static std::optional<LoginJosnData> Read(std::string_view text);
};
