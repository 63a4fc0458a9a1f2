#include "config/LocManager.h"

#include "config/TableOwnerMaking.h"
#include "core/GlobalEventManager.h"
#include "engine/Preferences.h"

template class TableOwner<LocManager>;

std::string LocManager::GetText(int type, bool isUseLocalLanguage) const
{
	return mTexts.GetText(isUseLocalLanguage ? GetLanguage() : enLocalization::KEY_EN, type);
}

std::string LocManager::GetCurLangStr() const
{
	for (int id : {GetLanguage(), int(enLocalization::KEY_EN)})
		if (const auto &language = mTexts.Languages().Find(id))
			return language->mLanguage;
	return "KEY_EN";
}

void LocManager::SetLanguage(int id)
{
	const int before = GetLanguage();
	Preferences::SetInt("LanguageType", id);
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_LANGUAGE_CONFIG_CHANGE, EventArgs_LanguageConfigChangeInfo{before, id});
}

void LocManager::ChangeFont()
{
	GlobalEventManager::GetInstance().SetEvent(EVENT_LANGUAGE_FONT_CHANGE);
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
		return enLocalization::KEY_CN;
	case SystemLanguage::German:
		return enLocalization::KEY_DE;
	case SystemLanguage::French:
		return enLocalization::KEY_FR;
	case SystemLanguage::ChineseTraditional:
		return enLocalization::KEY_ZH_TW;
	case SystemLanguage::Spanish:
		return enLocalization::KEY_SP;
	case SystemLanguage::Italian:
		return enLocalization::KEY_IT;
	case SystemLanguage::Japanese:
		return enLocalization::KEY_JP;
	case SystemLanguage::Korean:
		return enLocalization::KEY_KR;
	case SystemLanguage::Russian:
	case SystemLanguage::Ukrainian:
		return enLocalization::KEY_RU;
	case SystemLanguage::Portuguese:
		return enLocalization::KEY_PT;
	case SystemLanguage::Indonesian:
		return enLocalization::KEY_ID;
	case SystemLanguage::English:
	case SystemLanguage::Icelandic:
		break;
	}
	return enLocalization::KEY_EN;
}
