#include "model/WelfareFactory.h"

void WelfareFactory::Initlize()
{
	LoadTables(mActivityDic, mActivityTimeDic);
}
