#include "config/PVEFactory.h"

#include "config/TableOwnerMaking.h"
#include "records/gs_championship.h"

#include <algorithm>

template class TableOwner<PVEFactory>;

void PVEFactory::Initlize(bool bIsEditor)
{
	const TableSource source = bIsEditor ? TableSource::BuiltIn : TableSource::Bundle;
	mPvELevelItemDic.Load(source);
	mPvERobotItemDic.Load(source);
}

const RecordRef<QVGame::PvELevelItem> &PVEFactory::lastPvELevelItem() const
{
	return mPvELevelItemDic.Rows().empty() ? mPvELevelItemDic.None() : mPvELevelItemDic.Rows().back();
}

const RecordRef<QVGame::PvELevelItem> &PVEFactory::GetPvELevelItemByType(int type) const
{
	return mPvELevelItemDic.FindFirst([&](const auto &level) { return level.mPvEType == type; });
}

std::vector<RecordRef<QVGame::PvELevelItem>> PVEFactory::PvELevelListByAreaID(int iAreaID) const
{
	return mPvELevelItemDic.FindAll([&](const auto &level) { return level.mAreaId == iAreaID; });
}

bool PVEFactory::IsBossLevel(int id) const
{
	const auto &level = PvELevelItem(id);
	return level && level->mPvEType == GSProto::emPVEBoss;
}

std::vector<RecordRef<QVGame::PvELevelItem>> PVEFactory::Areas() const
{
	return mPvELevelItemDic.FindAll(
		[&](const auto &level) { return PvELevelListByAreaID(level.mAreaId).front()->mID == level.mID; });
}

RecordRef<QVGame::PvELevelItem> PVEFactory::GetAreaInfo(int index) const
{
	const auto areas = Areas();
	return index >= 0 && index < int(areas.size()) ? areas[index] : mPvELevelItemDic.None();
}

const RecordRef<QVGame::PvELevelItem> &PVEFactory::GetBossInfo(int index) const
{
	const auto area = GetAreaInfo(index);
	return mPvELevelItemDic.FindFirst(
		[&](const auto &level) { return area && level.mAreaId == area->mAreaId && IsBossLevel(level.mID); });
}

int PVEFactory::GetAreaIndex(int iMapIndex) const
{
	const auto areas = Areas();
	const auto area = std::ranges::find_if(areas, [=](const auto &level) { return level->mMapStyle == iMapIndex; });
	return area == areas.end() ? -1 : int(area - areas.begin());
}

const RecordRef<QVGame::PvERobotItem> &PVEFactory::PveRobotItem(std::string_view strAccountID) const
{
	return mPvERobotItemDic.FindFirst([&](const auto &robot) { return robot.mAccoutID == strAccountID; });
}

RecordRef<QVGame::PvERobotItem> PVEFactory::GetPveRobot(int iPveID) const
{
	const auto &level = PvELevelItem(iPveID);
	const auto &robot = level ? PveRobotItem(level->mRobotID) : mPvERobotItemDic.None();
	if (!robot || !robot->mCommanderCard.empty())
		return robot;
	QVGame::PvERobotItem withCards = *robot;
	withCards.mCommanderCard = level->mCards;
	return withCards;
}
