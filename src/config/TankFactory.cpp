#include "config/TankFactory.h"

#include "config/TableOwnerMaking.h"
#include "engine/Text.h"

#include <algorithm>

template class TableOwner<TankFactory>;

void TankFactory::Initlize()
{
	LoadTables(mTankItemDic, mTankTypeItemDic, mTankSkinItemDic, mTankShellItemDic, mPropUpgradeItemDic,
		mPropLvUpItemDic, mCupLevelItemDic, mPropertyWordItemDic, mAttackDefensiveDescriptionTableItemDic,
		mQualityLvUpDic, mSkinLvUpDic, mSkinEquipItemDic, mCrystalLatticeDic, mTalentLvupDic, mRoleDic);
}

const RecordRef<QVGame::SkinLvupItem> &TankFactory::GetSkinLvupItemByQuiltyAndLevel(
	int iQuilty, int iLevel, int iTendency) const
{
	return mSkinLvUpDic.FindFirst(
		[&](const auto &row) { return row.mQuality == iQuilty && row.mLevel == iLevel && row.mTendency == iTendency; });
}

int TankFactory::GetTankNum() const
{
	return std::ranges::count(GetTankItemList(), 1, [](const auto &row) { return row->mIsDisplay; });
}

std::vector<RecordRef<QVGame::TankSkinItem>> TankFactory::GetTankSkinListByTankID(int iTankID) const
{
	return mTankSkinItemDic.FindAll([=](const auto &row) { return row.mTankID == iTankID; });
}

std::vector<RecordRef<QVGame::TankShellItem>> TankFactory::GetTankShellListByTankID(int iTankID) const
{
	return mTankShellItemDic.FindAll([=](const auto &row) { return row.mTankID == iTankID; });
}

int TankFactory::GetTankSkillNum(int iTankID) const
{
	const auto &row = GetTankItem(iTankID);
	return row ? !row->mSuperSkill.empty() + !row->mSkill1.empty() + !row->mSkill2.empty() : 0;
}

std::string TankFactory::GetADTypeSmallSpriteName(int tankId) const
{
	const auto &row = GetTankItem(tankId);
	const std::vector<std::string> kinds = Split(row ? row->mADType : "", '#');
	const auto &kind = GetAttackDefensiveByADID(kinds.empty() ? 0 : TryReadInt(kinds[0]).value_or(0));
	return kind ? kind->mADSmallIcon : "";
}

std::vector<RecordRef<QVGame::PropLvUpItem>> TankFactory::GetPropLvUpItemListByLevel(int iLevel, int iQulity) const
{
	return mPropLvUpItemDic.FindAll([=](const auto &row) { return row.mQuality == iQulity && row.mID < iLevel; });
}

int TankFactory::GetPropLvUpMaxLevelByQulity(int iTankId, int iQulity) const
{
	const auto &hero = GetTankItem(iTankId);
	int level = HighestLevel;
	for (const auto &row : mPropLvUpItemDic.Rows())
		if (hero && row->mQuality == hero->mQuilty && row->mNeedQuality == iQulity)
			level = row->mID;
	return level;
}

const RecordRef<QVGame::CuplevelItem> &TankFactory::GetCupLevelItemByLevel(int iLevel) const
{
	constexpr int highest = 20;
	const auto &row = mCupLevelItemDic.Find(iLevel);
	return row ? row : mCupLevelItemDic.Find(highest);
}

int TankFactory::GetCupLevelByCupNum(int iCupNum) const
{
	int level = 0;
	for (const auto &row : mCupLevelItemDic.Rows()) {
		if (row->mCupNum > std::max(iCupNum, 0))
			break;
		level = row->mCupLevel;
	}
	return level;
}

bool TankFactory::InstantiateTankByStr(std::string_view strInfo)
{
	return std::ranges::any_of(Split(strInfo, '#'),
		[](const std::string &word) { return word == "创建限量NPC" || word == "创建限量随机位置NPC"; });
}
