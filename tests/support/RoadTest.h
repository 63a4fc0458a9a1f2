#pragma once

#include "board/TileMapEditorManager.h"
#include "core/BuildSystemConfig.h"
#include "core/GameData.h"
#include "core/LocalConstKey.h"
#include "engine/DateTime.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Ping.h"
#include "engine/Preferences.h"
#include "engine/Time.h"
#include "engine/Web.h"
#include "engine/ui/Label.h"
#include "support/BuildFolder.h"
#include "support/HomeServer.h"
#include "support/Player.h"
#include "windows/UINetTipsSgl.h"

#include <algorithm>
#include <filesystem>
#include <gmock/gmock.h>
#include <unistd.h>

// The game from its first frame on, as a player has it. The start-up document and the times of the pings are the
// test's; all else comes from the home server.
class RoadTest : public testing::Test {
protected:
	RoadTest()
	{
		SetShippedFolder(BuildFolder() + "/data");
		ConnectGameData();
		SetWebScript([this](const WebQuery &) {
			return document.text.empty() && document.error.empty() ? std::nullopt : std::optional(document);
		});
		SetPingScript(
			[this](const std::string &, int port) { return std::optional(port == server->Port() ? 20 : 10); });
		document.text = Document({server->Port()});
		Start();
	}
	~RoadTest() override
	{
		World::End();
		Preferences::Close();
		SetWebScript({});
		SetPingScript({});
		DateTime::SetClock();
		SetShippedFolder("");
		for (const char *ending : {"", "-wal", "-shm", ".last", ".former"})
			std::filesystem::remove(file + ending);
	}

	void Start()
	{
		World::End();
		DateTime::SetClock(DateTime(2024, 5, 1));
		LoadScene("UILogo");
	}

	// Returns a start-up document with one zone for each port, in this order.
	static std::string Document(const std::vector<int> &ports, const std::string &more = "")
	{
		std::string text = R"({"version": ")" + BuildSystemConfig::BUILD_VERSION + R"(", "min_version": "1.0.0.0", )" +
						   more + R"("ip_data": [)";
		for (std::size_t i = 0; i < ports.size(); i++)
			text += (i ? ", " : "") + (R"({"ip": "127.0.0.1", "port": ")" + std::to_string(ports[i])) +
					R"(", "arraignment": "0", "zoneId": ")" + std::to_string(i + 1) + R"(", "locId": "20001"})";
		return text + "]}";
	}

	static bool IsOnBoard() { return TileMapEditorManager::instance && TileMapEditorManager::instance->GetBoard(); }
	bool IsFormOpen() const { return player.Sees("UILogoRoot/Download/LoginForm"); }
	// Returns the text of the open message box, its lines joined. Returns an empty text when none is open.
	static std::string BoxText()
	{
		std::string text;
		if (Ref<Object> content = FindObject("MessageBox/Root/Frame/ShowContext1"))
			for (const Ref<Label> &line : content->GetAllBelow<Label>())
				text += (text.empty() ? "" : " ") + line->Text();
		return text;
	}
	// Returns what the player sees: the text of a message box, or else "form", "logo", "wheel" or "board".
	std::string Seen() const
	{
		if (std::string box = BoxText(); !box.empty())
			return box;
		if (!IsOnBoard())
			return IsFormOpen() ? "form" : "logo";
		return UINetTipsSgl::GetOpen() ? "wheel" : "board";
	}
	int Count(std::string_view line) const
	{
		return std::ranges::count_if(log, [&](const std::string &logged) { return logged.starts_with(line); });
	}

	// Returns the seconds until the condition holds, or 1000 when it does not within five minutes.
	double TimeUntil(const std::function<bool()> &holds)
	{
		const double start = Time::Real();
		return player.PassUntil(holds, 300) ? Time::Real() - start : 1000;
	}
	std::string Account() { return Preferences::GetText(LocalConstKey::UserUUID); }

	const std::string file = testing::TempDir() + "/road" + std::to_string(getpid()) + ".sqlite";
	Player player;
	HomeServer server{file};
	WebAnswer document;
	std::vector<std::string> log;
	const LogListener listener{[this](LogLevel, std::string_view line) { log.emplace_back(line); }};
};
