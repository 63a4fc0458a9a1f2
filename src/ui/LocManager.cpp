#include "ui/LocManager.h"

#include "core/GlobalEventManager.h"
#include "engine/Preferences.h"

namespace {
constexpr int English = 2;
}

std::string LocManager::GetText(int type, bool isUseLocalLanguage) const
{
	return mTexts.GetText(isUseLocalLanguage ? GetLanguage() : English, type);
}

std::string LocManager::GetCurLangStr() const
{
	for (int id : {GetLanguage(), English})
		if (const auto &language = mTexts.Languages().Find(id))
			return language->mLanguage;
	return "KEY_EN";
}

void LocManager::ChangeLanguage(int id)
{
	const int before = GetLanguage();
	Preferences::SetInt("LanguageType", id);
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_LANGUAGE_CONFIG_CHANGE, EventArgs_LanguageConfigChangeInfo{before, id});
}

int LocManager::GetLanguage()
{
	const int chosen = Preferences::GetInt("LanguageType");
	return chosen > 0 ? chosen : GetLanguageAB(ThisDevice().Language());
}

int LocManager::GetLanguageAB(SystemLanguage systemLanguage)
{
	switch (systemLanguage) {
	case SystemLanguage::Chinese:
	case SystemLanguage::ChineseSimplified:
		return 1;
	case SystemLanguage::German:
		return 3;
	case SystemLanguage::French:
		return 4;
	case SystemLanguage::ChineseTraditional:
		return 5;
	case SystemLanguage::Spanish:
		return 6;
	case SystemLanguage::Italian:
		return 7;
	case SystemLanguage::Japanese:
		return 8;
	case SystemLanguage::Korean:
		return 9;
	case SystemLanguage::Russian:
	case SystemLanguage::Ukrainian:
		return 10;
	case SystemLanguage::Portuguese:
		return 11;
	case SystemLanguage::Indonesian:
		return 13;
	case SystemLanguage::English:
	case SystemLanguage::Icelandic:
		break;
	}
	return English;
}
