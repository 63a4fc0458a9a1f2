#include "config/BuildingLvUpFactory.h"

void BuildingLvUpFactory::Initlize()
{
	LoadTables(mBuildingLvUpItemDic, mBuildingBuildItemDic);
}
