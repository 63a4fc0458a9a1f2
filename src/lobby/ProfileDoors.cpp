// The lobby's doors (see Lobby.h) to windows that the board opens as well.

#include "lobby/Lobby.h"
#include "model/OwnPlayer.h"
#include "social/UIPlayerInfo.h"

namespace {
const LobbyDoor own(61501, [] { UIPlayerInfoSgl::Open(OwnProfile()->mUUID, false); });
const LobbyDoor neighbour(61502, [] { UIPlayerInfoSgl::Open("mia", false); });
}
