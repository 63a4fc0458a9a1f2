#include "Wishes.h"

#include "board/GameElements.h"
#include "board/Reached.h"
#include "board/TileMapEditorManager.h"
#include "engine/Text.h"
#include "garden/rules/Board.h"
#include "screens/home/FenroMainTask.h"
#include "tilemap/OrientedBlock.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

bool Savings::Pay(const std::string &what, bool isEnough, double now)
{
	if (!isEnough) {
		mSince.emplace(what, now);
		mLacking.insert(what);
	} else if (const auto saved = mSince.extract(what)) {
		mLacking.erase(what);
		if (const int hours = int(now - saved.mapped()); hours > 0)
			mGot += "got " + what + " after " + ToText(hours) + " h, ";
	}
	return isEnough;
}

std::string Savings::Tell()
{
	std::string told = std::exchange(mGot, "");
	for (const std::string &what : std::exchange(mLacking, {}))
		told += "saves for " + what + ", ";
	return told.substr(0, told.rfind(','));
}

Wishes::Wishes(const GameData &tables) : mElements(tables.elements), mTasks(tables.mainTasks)
{
	for (const auto &row : mElements.mSzDataList) {
		mBefore.emplace(row->mNextId, row->mBlockID);
		if (row->mBoxCost == 0)
			for (const std::string &group : Split(row->mElementClickGet, '|'))
				for (const std::string &gift : Split(group.substr(0, group.find('#')), ','))
					mGifts[row->mBlockID].push_back(std::atoi(gift.c_str()));
	}
}

int Wishes::Before(int element) const
{
	const auto before = mBefore.find(element);
	return before == mBefore.end() ? 0 : before->second;
}

void Wishes::Read(const std::set<int> &tasksOfTheDay)
{
	constexpr int FirstElement = 200, LastElement = 2000; // other numbers stand for what is done
	counted.clear(), wanted.clear(), parts.clear(), givers.clear(), asked.clear();
	const Ref<FenroMainTask> strip = FenroMainTask::GetInstanceWithoutCreate();
	if (!strip)
		return;
	counted = tasksOfTheDay;
	for (const auto &task : mTasks.mSzDataList)
		if (strip->isGetTask(task->mAchievementID))
			counted.insert(task->mProgressConditions);
	std::ranges::copy_if(counted, std::inserter(wanted, wanted.end()),
		[](int number) { return number > FirstElement && number < LastElement; });
	for (int area : TileMapEditorManager::instance->GetBoard()->GetLand().LockedAreas())
		if (const Ref<OrientedBlock> land = GameElements::Template(area);
			land && land->m_UnlockLevel <= TileMapEditorManager::GetPlayerLV())
			std::ranges::copy_if(land->m_UnlockBlockId, std::inserter(wanted, wanted.end()), &reached::IsMissing);
	for (int element : wanted)
		for (; element; element = Before(element))
			parts.insert(element);

	for (const auto &[element, gifts] : mGifts)
		if (std::ranges::any_of(gifts, [&](int gift) { return parts.contains(gift); }))
			givers.insert(element);
	for (const auto &row : mElements.mSzDataList)
		for (const std::string *report : {&row->mClickGetArchiveType, &row->mClickPickupArchiveType,
				 &row->mActionArchiveType, &row->mClickDisappearArchiveType})
			if (counted.contains(std::atoi(report->c_str())))
				asked.insert(row->mBlockID);
	for (const auto &row : mElements.mSzDataList) // such as a bud, which a tap turns into the rose that is asked for
		if (row->mChangeOnClickInstantly && row->mElementAfterClick > 0 && asked.contains(row->mElementAfterClick))
			asked.insert(row->mBlockID);
}
