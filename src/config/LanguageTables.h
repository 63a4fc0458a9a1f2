#pragma once

#include "config/ConfigTable.h"
#include "records/qv_text.h"

#include <map>

// The languages by number, as players' choices are stored.
struct enLocalization {
	enum : int {
		KEY_CN = 1,
		KEY_EN, // also stands in for languages without a table
		KEY_DE,
		KEY_FR,
		KEY_ZH_TW,
		KEY_SP,
		KEY_IT,
		KEY_JP,
		KEY_KR,
		KEY_RU,
		KEY_PT,
		KEY_ID = 13,
		KEY_HI,
	};
};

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
