#include "config/FightTeamFactory.h"

#include "config/TableOwnerMaking.h"
#include "config/TextOf.h"
#include "records/gs_team.h"

template class TableOwner<FightTeamFactory>;

void FightTeamFactory::Initlize()
{
	LoadTables(mTeamFlagDic, mFightTeamCapDic, mTeamGroupDic);
}

const RecordRef<QVGame::TeamGroupItem> &FightTeamFactory::GetTeamGroupItemByMaxMember(int iMaxMember) const
{
	return mTeamGroupDic.FindFirst([=](const auto &row) { return row.mMaxMember == iMaxMember; });
}

int FightTeamFactory::curUpFightTeamGold(int iFightTeamLevel, int iTotalGold) const
{
	for (int level = 1; level < iFightTeamLevel; level++) {
		const auto &row = GetTeamGroupItem(level);
		if (row && row->mUpCost == 0)
			break;
		iTotalGold -= row ? row->mUpCost : 0;
	}
	return iTotalGold;
}

std::string FightTeamFactory::GetJobNameByType(int rightType)
{
	constexpr int names[] = {1488, 1489, 1491, 1490}; // captain, vice captain, elder, member
	return rightType >= GSProto::en_Right_Captain && rightType <= GSProto::en_Right_Member
			   ? TextOf(names[rightType - 1])
			   : "";
}
