#include "core/Resources.h"

#include "engine/Bundle.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/PerRun.h"

#include <map>
#include <utility>

namespace {
struct Archive {
	bool isOpened = false;
	std::shared_ptr<Bundle> bundle; // null when it cannot be opened
	std::map<std::string, GameAsset, std::less<>> unpacked;
};
PerRun<Archive> archive;

void OpenArchive()
{
	if (std::exchange(archive->isOpened, true))
		return;
	try {
		archive->bundle = Bundle::Open(ShippedFolder() + "/Resources");
	} catch (const BundleError &error) {
		LogError(error.what());
	}
}
}

bool Resources::CanOpen()
{
	OpenArchive();
	return archive->bundle != nullptr;
}

bool Resources::Has(std::string_view path)
{
	return CanOpen() && archive->bundle->Has(path);
}

GameAsset Resources::Load(std::string_view path)
{
	OpenArchive();
	auto known = archive->unpacked.find(path);
	if (known != archive->unpacked.end())
		return known->second;

	GameAsset unpacked;
	try {
		if (std::optional<Asset> asset = archive->bundle ? archive->bundle->Load(path) : std::nullopt)
			unpacked = GameAsset::Unpack(std::string(path), std::move(*asset));
	} catch (const BundleError &error) {
		LogError(error.what());
	}
	archive->unpacked[std::string(path)] = unpacked;
	return unpacked;
}
