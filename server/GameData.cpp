#include "server/GameData.h"

#include "engine/Bundle.h"
#include "engine/FieldText.h"
#include "engine/Text.h"

#include <algorithm>

namespace {
std::string Read(Bundle &archive, const std::string &name)
{
	std::optional<Asset> asset = archive.Load(name);
	if (!asset)
		throw BundleError(archive.Name() + " holds no " + name);
	return asset->bytes;
}

MapDesign ReadMap(Bundle &archive, const std::string &name)
{
	MapDesign map;
	map.land = Read(archive, name + "/land");
	map.elements = Read(archive, name + "/elements");
	map.areas = Read(archive, name + "/areas");
	map.fog = Read(archive, name + "/fog");
	for (const std::string &area : Split(Read(archive, name + "/open"), '#'))
		map.openAreas.push_back(ReadInt(area));
	for (const std::string &worker : Split(Read(archive, name + "/workers"), '|'))
		if (const std::vector<std::string> numbers = Split(worker, '#'); numbers.size() == 3)
			map.workers.push_back({ReadInt(numbers[0]), float(ReadNumber(numbers[1])), float(ReadNumber(numbers[2]))});
	return map;
}

bool HasSameSize(const MapDesign &one, const MapDesign &other)
{
	return std::ranges::count(one.land, '\n') == std::ranges::count(other.land, '\n') &&
		   std::ranges::count(one.land, ',') == std::ranges::count(other.land, ',');
}

template <class Table>
void ReadTable(Bundle &archive, Table &table)
{
	std::string_view name = Table::Info().name;
	table = Decode<Table>(Read(archive, LowerCase(name.substr(name.find('.') + 1))));
}
}

GameData GameData::Load(const std::string &folder)
{
	GameData data;
	auto maps = Bundle::Open(folder + "/Maps");
	data.maps = {{1000, ReadMap(*maps, "home")}, {1001, ReadMap(*maps, "island")}, {1002, ReadMap(*maps, "festival")}};
	for (const std::string &asset : maps->AssetNames()) {
		const std::string name = asset.substr(0, asset.find('/'));
		if (data.gardens.contains(name))
			continue;
		if (MapDesign map = ReadMap(*maps, name); HasSameSize(map, data.maps.at(1000)))
			data.gardens.emplace(name, std::move(map));
	}

	auto tables = Bundle::Open(folder + "/Android/bin");
	ReadTable(*tables, data.mainTasks);
	ReadTable(*tables, data.activities);
	ReadTable(*tables, data.dayTasks);
	ReadTable(*tables, data.elements);
	ReadTable(*tables, data.levels);
	ReadTable(*tables, data.values);
	ReadTable(*tables, data.shop);
	ReadTable(*tables, data.loginDays);
	ReadTable(*tables, data.signIns);
	ReadTable(*tables, data.store);
	QVGame::Localization languages;
	ReadTable(*tables, languages);
	for (const auto &language : languages.mSzDataList)
		data.languages[language->mLanguage] = Decode<QVGame::Language>(Read(*tables, language->mLanguage));
	return data;
}

std::string GameData::Text(const std::string &language, int id) const
{
	for (const std::string &name : {language, std::string("en")})
		if (auto texts = languages.find(name); texts != languages.end())
			if (const QVGame::LanguageItem *text = FindRow(texts->second, &QVGame::LanguageItem::mID, id))
				return text->mValue;
	return "";
}

std::string GameData::ValueText(int id) const
{
	const QVGame::GlobalItem *row = FindRow(values, &QVGame::GlobalItem::mID, id);
	return row ? row->mValue1 : "";
}

int GameData::Value(int id) const
{
	return TryReadInt(ValueText(id)).value_or(0);
}
