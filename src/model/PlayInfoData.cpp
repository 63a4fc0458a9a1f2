#include "model/PlayInfoData.h"

#include "model/Actor.h"

#include <algorithm>

int PlayInfoData::iCurrentLevel()
{
	RecordRef<PlayInfoData> own = OwnProfile();
	return own ? own->mPlayerLevel : 0;
}

RecordRef<GSProto::ChestItem> PlayInfoData::GetSequenceChest() const
{
	auto chest = std::ranges::find(mChestList, 1, [](const auto &chest) { return chest->iType; });
	return chest == mChestList.end() ? GSProto::ChestItem() : *chest;
}
