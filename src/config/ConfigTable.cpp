#include "config/ConfigTable.h"

#include "core/AssetBundleMgr.h"
#include "core/Resources.h"
#include "engine/Log.h"

const std::string *FindTableFile(std::string_view name, TableSource source)
{
	const GameAsset file = source == TableSource::Bundle ? AssetBundleMgr::GetAssetObject(BundleKind::Bin, name)
														 : Resources::Load("CsvBin/" + std::string(name));
	if (file && !file.Bytes())
		LogWarning("LoadData " + std::string(name) + " Error !!!  Please Check FileName!!!");
	return file.Bytes();
}

void LogBadTable(std::string_view name, const char *what)
{
	LogError("the table " + std::string(name) + " cannot be read and stays as it was: " + what);
}

bool AnyConfigTable::Read(const RecordInfo &info, void *table, TableSource source, std::string_view name)
{
	const std::string *file = FindTableFile(name, source);
	if (!file)
		return false;
	try {
		DecodeRecord(info, table, *file);
		return true;
	} catch (const std::exception &error) {
		LogBadTable(name, error.what());
		return false;
	}
}

std::size_t AnyConfigTable::Order(AnyRecordRef *rows, std::size_t count, int (*keyOf)(void *row), int lowest)
{
	mPlaces.clear();
	mPlaces.reserve(count);
	for (std::size_t i = 0; i < count; i++) {
		const int key = keyOf(rows[i].Get());
		if (key < lowest)
			continue;
		const int place = mPlaces.try_emplace(key, int(mPlaces.size())).first->second;
		rows[place] = rows[i];
	}
	return mPlaces.size();
}

int AnyConfigTable::PlaceOf(int key) const
{
	const auto place = mPlaces.find(key);
	return place == mPlaces.end() ? -1 : place->second;
}
