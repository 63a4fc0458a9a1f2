#include "login/URLParam.h"

#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "engine/Preferences.h"
#include "engine/Text.h"

void URLParam::Clear()
{
	mNeed = false;
	mRoomID.clear();
	mRoomPW.clear();
}

void URLParam::Open(std::string_view link)
{
	const std::vector<std::string> parts = Split(link, '&');
	Clear();
	if (parts.size() < 2)
		return;
	mZoneID = parts[0];
	mRoomID = parts[1];
	if (parts.size() > 2)
		mRoomPW = parts[2];
	mNeed = mZoneID == ToText(Preferences::GetInt(LocalConstKey::ZoneId, -1));
	GlobalEventManager::GetInstance().SetEvent(EVENT_GLOBAL_CMD_LINK_PARAM, EventArgs_LinkParamInfo{mRoomID, mRoomPW});
}
