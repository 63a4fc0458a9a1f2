#include "config/LanguageTables.h"

void LanguageTables::Load(TableSource source)
{
	mLocDic.Load(source);
	for (const auto &language : mLocDic.Rows()) {
		auto [texts, isNew] = mLanguageDic.try_emplace(language->mID);
		if (!texts->second.Load(source, language->mLanguage) && isNew)
			mLanguageDic.erase(texts);
	}
}

std::string LanguageTables::GetText(int language, int id) const
{
	auto texts = mLanguageDic.find(language);
	if (texts == mLanguageDic.end())
		texts = mLanguageDic.find(enLocalization::KEY_EN);
	if (texts == mLanguageDic.end())
		return "";
	const auto &text = texts->second.Find(id);
	return text ? text->mValue : "";
}
