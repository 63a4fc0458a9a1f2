#include "config/ReservedWordsManager.h"

#include "config/TableOwnerMaking.h"
#include "core/BuildSystemConfig.h"

template class TableOwner<ReservedWordsManager>;

void ReservedWordsManager::Initlize()
{
	mReservedWordsItemList.Load();
}

bool ReservedWordsManager::HasKey(std::string_view key) const
{
	const std::string &target = BuildSystemConfig::BUILD_TARGET;
	if (target == BuildSystemConfig::TARGET_google || target == BuildSystemConfig::TARGET_ios)
		return false;
	return !GetKey(key).empty();
}

std::string ReservedWordsManager::GetKey(std::string_view key) const
{
	for (const auto &word : mReservedWordsItemList.Rows())
		if (!word->mKey.empty() && key.find(word->mKey) != std::string_view::npos)
			return word->mKey;
	return "";
}
