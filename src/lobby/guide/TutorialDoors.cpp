// The lobby's doors (see Lobby.h) to the windows of older tutorials.

#include "lobby/Lobby.h"
#include "tutorial/GuideWindows.h"

namespace {
constexpr int WelcomeTalk = 1; // a row of the table "GuideDialog"

const LobbyDoor talk(61705, [] {
	if (const Ref<RoleDialogScript> window = RoleDialogSgl::Open())
		window->Open(0, WelcomeTalk, {}, 0);
});
const LobbyDoor finger(61706, [] { GuidPanelSgl::Open({300, 300, 0}, {}); });
const LobbyDoor training(61707, [] { GuideTrainSgl::Open(); });
}
