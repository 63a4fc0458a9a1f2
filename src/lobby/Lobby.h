#pragma once

#include "engine/Component.h"
#include "ui/QVBaseCellScript.h"

#include <string_view>

class LocLabelScript;
class QVGridScript;

// The lobby of the older game. `fenro --lobby` shows it in place of the board, for developers who maintain the older
// game's windows: today's board opens hardly any of them. Each of its buttons, called doors, opens a window, or a
// screen with parts that no window uses.
//
// A line like this one registers a door, mostly in the window's own file. Doors are sorted by the number of their text.
//
//     const LobbyDoor door(61530, [] { RankingListSgl::Open(); });
struct LobbyDoor {
	LobbyDoor(int name, void (*open)());

	int name; // the number of the text on the button
	void (*open)();
};

class LobbyDoorScript : public QVBaseCellScript {
public:
	void SetDisplay(const LobbyDoor &door);

private:
	Ref<LocLabelScript> mName; // filled in by the template

	DESCRIBED(LobbyDoorScript, QVBaseCellScript)
};

class Lobby : public Component {
public:
	static constexpr std::string_view Scene = "Lobby";

protected:
	void OnStart() override;

private:
	void SetCell(QVBaseCellScript &cell);
	void OnCellClick(QVBaseCellScript &cell);

	Ref<QVGridScript> mDoors; // filled in by the template

	DESCRIBED(Lobby, Component)
};
