#include "platform/OrvaneShareManager.h"

#include "core/BuildSystemConfig.h"
#include "engine/DateTime.h"
#include "engine/Device.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/services/Share.h"

#include <cstdio>
#include <filesystem>

DESCRIBE(OrvaneShareManager)

namespace {
constexpr char ScreenshotName[] = "_screenshot.png"; // how the names of all screenshots end
constexpr char Chooser[] = "Select sharing app";

std::string NewPath()
{
	const DateTime now = DateTime::Now();
	char name[64];
	std::snprintf(name, sizeof name, "/%02d-%02d-%04d_%02d:%02d:%02d", now.Day(), now.Month(), now.Year(), now.Hour(),
		now.Minute(), now.Second());
	return SavedFolder() + name + ScreenshotName;
}
}

Routine OrvaneShareManager::Screenshot()
{
	co_await EndOfFrame();
	const std::string path = NewPath();
	if (!ThisDevice().SavePicture(path) || !Service<ShareSheet>().Open({.text = "Fenro",
											   .picture = path,
											   .link = BuildSystemConfig::DOWNLOAD_PAGE,
											   .title = "Fenro",
											   .type = "text/html",
											   .chooserTitle = Chooser}))
		LogWarning("there is no way to share a picture on this device");
}

void OrvaneShareManager::ShareScreenshotWithText(const std::string &text)
{
	if (!Service<ShareSheet>().Open({.text = text, .type = "text/plain", .chooserTitle = Chooser}))
		LogWarning("there is no way to share a text on this device");
}

void OrvaneShareManager::Clear_SavedScreenShots()
{
	std::error_code none;
	for (const auto &file : std::filesystem::directory_iterator(SavedFolder(), none))
		if (file.path().filename().string().ends_with(ScreenshotName))
			std::filesystem::remove(file.path(), none);
}
