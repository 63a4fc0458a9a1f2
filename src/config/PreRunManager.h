#pragma once

#include "config/LanguageTables.h"
#include "config/TableOwner.h"

// The texts of the start, which are needed before any bundle is open: the list of zones, the boxes that tell of an old
// version or a lost connection. Later on LocManager has them all.
class PreRunManager : public TableOwner<PreRunManager> {
public:
	void Init() { mTexts.Load(TableSource::BuiltIn); }

	// Returns a text in the player's language; empty when there is none with this number.
	std::string GetText(int id) const;
	static int GetLanguage();
	const RecordRef<QVGame::LocalizationItem> &GetLocalizationItem(int id) const { return mTexts.Languages().Find(id); }

private:
	LanguageTables mTexts;
};
