#pragma once

#include "config/ConfigTable.h"
#include "records/qv_text.h"

#include <map>

// All texts of the game, in every language that has a table.
class LanguageTables {
public:
	void Load(TableSource source);

	// English stands in for a language without a table, but not for a single text: one that is missing is empty.
	std::string GetText(int language, int id) const;
	const ConfigTable<QVGame::Localization> &Languages() const { return mLocDic; }

private:
	ConfigTable<QVGame::Localization> mLocDic;
	std::map<int, ConfigTable<QVGame::Language>> mLanguageDic;
};
