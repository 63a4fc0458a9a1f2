#pragma once

#include "config/LanguageTables.h"
#include "config/TableOwner.h"
#include "engine/Device.h"
#include "ui/enLanguage.h"

// Every text that the player reads, in the language that the player has chosen or else that of the machine.
class LocManager : public TableOwner<LocManager> {
public:
	void Initlize() { mTexts.Load(TableSource::Bundle); }

	// Empty when there is no such text. The English one where it is not the player who reads it.
	std::string GetText(int type, bool isUseLocalLanguage = true) const;
	static int GetLanguage();
	static int GetLanguageAB(SystemLanguage systemLanguage);

private:
	LanguageTables mTexts;
};
