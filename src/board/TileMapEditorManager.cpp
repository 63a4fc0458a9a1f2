#include "board/TileMapEditorManager.h"

#include "core/LocalConstKey.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/World.h"
#include "net/Request.h"
#include "records/gs_board.h"

DESCRIBE(TileMapEditorManager)

void TileMapEditorManager::playerDayTaskAdd(int iArchiveType, int iAddCount)
{
	SendRequest(GSProto::CMD_IMESSAGELAYER, &GSProto::CSMessage::csImessageLayer,
		{.iIMessageLayerMethodID = GSProto::enIMessageLayerMethodID_playerDayTaskAdd,
			.strParamUUID = Preferences::GetText(LocalConstKey::UserUUID),
			.iParamType = iArchiveType,
			.iParamValue = iAddCount});
}

void TileMapEditorManager::LoadSceneSync(eMapMode mode, int)
{
	LogInfo("the board of map " + std::to_string(mode) + " is not built yet");
	LoadScene("campsite");
	LoadSceneOnTop("UILoading");
}
