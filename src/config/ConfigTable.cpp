#include "config/ConfigTable.h"

#include "core/AssetBundleMgr.h"
#include "core/Resources.h"
#include "engine/Log.h"

const std::string *FindTableFile(const std::string &name, TableSource source)
{
	const GameAsset file = source == TableSource::Bundle ? AssetBundleMgr::GetAssetObject(BundleKind::Bin, name)
														 : Resources::Load("CsvBin/" + name);
	if (file && !file.Bytes())
		LogWarning("LoadData " + name + " Error !!!  Please Check FileName!!!");
	return file.Bytes();
}

void LogBadTable(const std::string &name, const char *what)
{
	LogError("the table " + name + " cannot be read and stays as it was: " + what);
}
