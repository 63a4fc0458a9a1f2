#pragma once

#include "config/LanguageTables.h"
#include "config/TableOwner.h"
#include "config/enLanguage.h"
#include "engine/Device.h"

// The argument of EVENT_LANGUAGE_CONFIG_CHANGE: the numbers of the old and the new language.
struct EventArgs_LanguageConfigChangeInfo {
	int iSrc = 0;
	int iDst = 0;
};

// All texts for the player, in the chosen language, or else in that of the machine. Texts that never change stand in
// the templates of their windows, see LocLabelScript.
//
//     TextOf(enLanguage::KEY_CONFIRM)   (config/TextOf.h)
class LocManager : public TableOwner<LocManager> {
public:
	void Initlize() { mTexts.Load(TableSource::Bundle); }

	// Returns an empty text when there is none with this number. Without isUseLocalLanguage, the text is English.
	std::string GetText(int type, bool isUseLocalLanguage = true) const;

	static int GetLanguage();
	static int GetLanguageAB(SystemLanguage systemLanguage);
	// Returns the name of the language for the web services.
	std::string GetCurLangStr() const;
	const std::vector<RecordRef<QVGame::LocalizationItem>> &GetAllLanguageList() const
	{
		return mTexts.Languages().Rows();
	}

	// Changes the language, including that of the screens that are open.
	static void SetLanguage(int id);
	// Raises EVENT_LANGUAGE_FONT_CHANGE, which says that the font has changed.
	static void ChangeFont();

private:
	LanguageTables mTexts;
};
