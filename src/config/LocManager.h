#pragma once

#include "config/LanguageTables.h"
#include "config/TableOwner.h"
#include "config/enLanguage.h"
#include "engine/Device.h"

// The argument of EVENT_LANGUAGE_CONFIG_CHANGE: the language before and after.
struct EventArgs_LanguageConfigChangeInfo {
	int iSrc = 0;
	int iDst = 0;
};

// Every text that the player reads, in the language that the player has chosen or else that of the machine. Texts that
// never change stand in their window's template, see LocLabelScript.
//
//     TextOf(enLanguage::KEY_CONFIRM)   (config/TextOf.h)
class LocManager : public TableOwner<LocManager> {
public:
	void Initlize() { mTexts.Load(TableSource::Bundle); }

	// Empty when there is no such text. Without isUseLocalLanguage it is the English one.
	std::string GetText(int type, bool isUseLocalLanguage = true) const;

	static int GetLanguage();
	static int GetLanguageAB(SystemLanguage systemLanguage);
	// As the web services know it.
	std::string GetCurLangStr() const;
	const std::vector<RecordRef<QVGame::LocalizationItem>> &GetAllLanguageList() const
	{
		return mTexts.Languages().Rows();
	}

	// Changes the language, also on the screens that are open.
	static void SetLanguage(int id);
	// Raises EVENT_LANGUAGE_FONT_CHANGE: the letters look different from now on.
	static void ChangeFont();

private:
	LanguageTables mTexts;
};
