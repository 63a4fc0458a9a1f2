#include "lobby/RoomWindows.h"

#include "lobby/Lobby.h"

DESCRIBE(VornRoomHeroItemScript, mOwnObj, mUnLockObj, mReadyLabelObj, mReadyObj, mQuityBorder, mLabelHeroName,
	mPropertyUpNum, mLabelCapNum, mLabelLevelNum, mProgressBar, mPlayerName, mTextureInfo, mRoomLeaderObj)
DESCRIBE(VornRoomScript, OnCloseEvent)
DESCRIBE(VornRoomSgl)
DESCRIBE(VornNewsScript, OnCloseEvent)
DESCRIBE(VornNewsSgl)

namespace {
const LobbyDoor room(61720, [] { VornRoomSgl::Open(); });
const LobbyDoor newsDoor(61721, [] { VornNewsSgl::Open(); });
}

void VornRoomHeroItemScript::SetDisplay(const std::optional<VornRoomHeroData> &data)
{
	if (data)
		return;
	mOwnObj->SetActive(false);
	mUnLockObj->SetActive(true);
}

void VornRoomScript::OnCloseEvent()
{
	VornRoomSgl::PopHidden();
}

void VornNewsScript::OnCloseEvent()
{
	VornNewsSgl::PopHidden();
}
