#include "lobby/Lobby.h"

#include "board/GameElements.h"
#include "model/BackgroundMusic.h"
#include "ui/LocLabelScript.h"
#include "ui/QVGridScript.h"

#include <algorithm>
#include <vector>

DESCRIBE(Lobby, mDoors)
DESCRIBE(LobbyDoorScript, mName)

namespace {
std::vector<LobbyDoor> &Doors()
{
	static std::vector<LobbyDoor> doors;
	return doors;
}
}

LobbyDoor::LobbyDoor(int name, void (*open)()) : name(name), open(open)
{
	std::vector<LobbyDoor> &doors = Doors();
	doors.insert(std::ranges::upper_bound(doors, name, {}, &LobbyDoor::name), *this);
}

void LobbyDoorScript::SetDisplay(const LobbyDoor &door)
{
	mName->Say(door.name);
}

void Lobby::OnStart()
{
	GameElements::GetInstance().Load(); // tasks and rewards show elements
	PlayRandomBGM();
	mDoors->onSetCell.Set(Bind<&Lobby::SetCell>(this));
	mDoors->onCellClick.Set(Bind<&Lobby::OnCellClick>(this));
	mDoors->SetCount(int(Doors().size()));
}

void Lobby::SetCell(QVBaseCellScript &cell)
{
	static_cast<LobbyDoorScript &>(cell).SetDisplay(Doors().at(cell.Index()));
}

void Lobby::OnCellClick(QVBaseCellScript &cell)
{
	Doors().at(cell.Index()).open();
}
