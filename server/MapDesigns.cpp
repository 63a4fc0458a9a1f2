#include "server/MapDesigns.h"

#include "engine/Bundle.h"
#include "engine/Text.h"

MapDesigns LoadMapDesigns(const std::string &dataFolder)
{
	auto archive = Bundle::Open(dataFolder + "/Maps");
	auto load = [&](const std::string &name) {
		std::optional<Asset> asset = archive->Load(name);
		if (!asset)
			throw BundleError("Maps holds no " + name);
		return asset->bytes;
	};

	MapDesigns designs;
	int rule = 1000;
	for (const std::string map : {"home", "island", "festival"}) {
		MapDesign &design = designs[rule++];
		design.land = load(map + "/land");
		design.elements = load(map + "/elements");
		design.areas = load(map + "/areas");
		design.fog = load(map + "/fog");
		for (const std::string &area : Split(load(map + "/open"), '#'))
			design.openAreas.push_back(ReadInt(area));
	}
	return designs;
}
