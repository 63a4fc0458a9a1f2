#include "elements/ElementFactory.h"

void ElementFactory::Initlize()
{
	LoadTables(mElementDic, mNoticeBoxDic, mElementProduceDic, mParkRewardsDic, mPetRewardsDic);
}

bool ElementFactory::isElementShopID(int id) const
{
	return bool(mElementProduceDic.FindFirst([id](const QVGame::ElementProduceItem &row) {
		return row.mElementProducer == id || row.mCookingElement == id || row.mFinishElement == id;
	}));
}
