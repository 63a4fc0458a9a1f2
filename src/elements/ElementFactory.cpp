#include "elements/ElementFactory.h"

#include "board/TileMapEditorManager.h"
#include "engine/Log.h"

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

void ElementFactory::SendElementToMap(int blockId, Vec3)
{
	if (Ref<TileMapEditorManager> board = TileMapEditorManager::instance)
		board->KeepForLater(blockId);
	else
		LogError("there is no board for element " + std::to_string(blockId));
}
