#pragma once

#include "config/ConfigTable.h"
#include "records/qv_text.h"

#include <map>

// The numbers of the languages, as the player's choice is saved.
struct enLocalization {
	enum : int {
		KEY_CN = 1,
		KEY_EN, // also used for languages without a table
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

	// Returns a text, in English when the language has no table. A text that is missing in the language's table is
	// empty.
	std::string GetText(int language, int id) const;
	const ConfigTable<QVGame::Localization> &Languages() const { return mLocDic; }

private:
	ConfigTable<QVGame::Localization> mLocDic;
	std::map<int, ConfigTable<QVGame::Language>> mLanguageDic;
};
