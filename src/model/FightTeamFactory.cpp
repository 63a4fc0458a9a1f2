#include "model/FightTeamFactory.h"

void FightTeamFactory::Initlize()
{
	LoadTables(mTeamFlagDic, mFightTeamCapDic, mTeamGroupDic);
}
