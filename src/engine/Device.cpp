#include "engine/Device.h"

#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Preferences.h"

#include <SDL.h>
#include <arpa/inet.h>
#include <glib.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <utility>

namespace {
// Prefixes of locale names; the first match counts.
constexpr std::pair<std::string_view, SystemLanguage> languages[] = {
	{"zh_TW", SystemLanguage::ChineseTraditional},
	{"zh_HK", SystemLanguage::ChineseTraditional},
	{"zh_MO", SystemLanguage::ChineseTraditional},
	{"zh_CN", SystemLanguage::ChineseSimplified},
	{"zh", SystemLanguage::Chinese},
	{"de", SystemLanguage::German},
	{"fr", SystemLanguage::French},
	{"es", SystemLanguage::Spanish},
	{"it", SystemLanguage::Italian},
	{"ja", SystemLanguage::Japanese},
	{"ko", SystemLanguage::Korean},
	{"ru", SystemLanguage::Russian},
	{"uk", SystemLanguage::Ukrainian},
	{"pt", SystemLanguage::Portuguese},
	{"id", SystemLanguage::Indonesian},
	{"is", SystemLanguage::Icelandic},
};

// Looks for a route in the system's routing table. Sends nothing.
bool HasRoute(const std::string &address)
{
	sockaddr_in place{.sin_family = AF_INET, .sin_port = htons(9)};
	if (inet_pton(AF_INET, address.c_str(), &place.sin_addr) != 1)
		return true;
	const int file = socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
	const bool hasRoute = connect(file, reinterpret_cast<const sockaddr *>(&place), sizeof(place)) == 0;
	close(file);
	return hasRoute;
}

bool IsWebAddress(const std::string &address)
{
	std::string scheme = address.substr(0, address.find("://"));
	std::ranges::transform(scheme, scheme.begin(), g_ascii_tolower);
	return (scheme == "http" || scheme == "https") &&
		   std::ranges::none_of(address, [](unsigned char letter) { return letter <= ' ' || letter == 0x7F; });
}

bool HasDesktop()
{
	return SDL_WasInit(SDL_INIT_VIDEO) != 0;
}

std::unique_ptr<Device> &Current()
{
	static auto device = std::make_unique<Device>();
	return device;
}
}

NetworkKind Device::Network() const
{
	return HasRoute(mServer) ? NetworkKind::LocalNetwork : NetworkKind::None;
}

SystemLanguage Device::Language() const
{
	for (const char *setting : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
		const char *value = std::getenv(setting);
		if (!value || !*value)
			continue;
		for (auto [name, language] : languages)
			if (std::string_view(value).starts_with(name))
				return language;
		break;
	}
	return SystemLanguage::English;
}

std::string Device::Model() const
{
	std::string model = ReadFile("/sys/devices/virtual/dmi/id/product_name").value_or("");
	model.erase(std::min(model.find('\n'), model.size()));
	return model.empty() ? "PC" : model;
}

std::string Device::Id() const
{
	constexpr std::string_view key = "DeviceID";
	if (!Preferences::Has(key)) {
		gchar *id = g_uuid_string_random();
		Preferences::SetText(key, id);
		g_free(id);
	}
	return Preferences::GetText(key);
}

void Device::SetScreenSize(Vec2 size)
{
	if (size == mScreenSize || size.x < 1 || size.y < 1)
		return;
	mScreenSize = size;
	screenSizeChanged.Raise();
}

void Device::SetClipboard(const std::string &text)
{
	mClipboard = text;
	if (HasDesktop() && SDL_SetClipboardText(text.c_str()) != 0)
		LogWarning(std::string("the text could not be copied: ") + SDL_GetError());
}

std::string Device::Clipboard() const
{
	if (!HasDesktop())
		return mClipboard;
	char *text = SDL_GetClipboardText();
	std::string copy = text;
	SDL_free(text);
	return copy;
}

void Device::OpenAddress(const std::string &address)
{
	if (IsWebAddress(address))
		Browse(address);
	else
		LogWarning("not opened, for it is no web address: " + address);
}

void Device::Browse(const std::string &address)
{
	// SDL starts the desktop's opener with the address as its one argument, without a shell.
	if (SDL_OpenURL(address.c_str()) != 0)
		LogWarning(std::string("the browser could not be opened: ") + SDL_GetError());
}

Device &ThisDevice()
{
	return *Current();
}

void SetDevice(std::unique_ptr<Device> device)
{
	Current() = std::move(device);
}
