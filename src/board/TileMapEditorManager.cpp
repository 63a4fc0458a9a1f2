#include "board/TileMapEditorManager.h"

#include "core/LocalConstKey.h"
#include "engine/Preferences.h"
#include "net/PBNetworkWrapper.h"
#include "records/gs_board.h"
#include "records/gs_message.h"

DESCRIBE(TileMapEditorManager)

void TileMapEditorManager::playerDayTaskAdd(int iArchiveType, int iAddCount)
{
	GSProto::CSMessage message;
	message.iCmd = GSProto::CMD_IMESSAGELAYER;
	message.csImessageLayer =
		GSProto::CMD_IMESSAGELAYER_CS{.iIMessageLayerMethodID = GSProto::enIMessageLayerMethodID_playerDayTaskAdd,
			.strParamUUID = Preferences::GetText(LocalConstKey::UserUUID),
			.iParamType = iArchiveType,
			.iParamValue = iAddCount};
	PBNetworkWrapper::SendData(message);
}
