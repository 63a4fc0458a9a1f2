#include "model/PlayInfoData.h"

#include <algorithm>

RecordRef<GSProto::ChestItem> PlayInfoData::GetSequenceChest() const
{
	auto chest = std::ranges::find(mChestList, 1, [](const auto &chest) { return chest->iType; });
	return chest == mChestList.end() ? GSProto::ChestItem() : *chest;
}
