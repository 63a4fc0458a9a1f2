#include "elements/ElementFactory.h"

void ElementFactory::Initlize()
{
	LoadTables(mElementDic, mNoticeBoxDic, mElementProduceDic, mParkRewardsDic, mPetRewardsDic);
}
