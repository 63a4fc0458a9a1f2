#include "support/Shapes.h"

#include "lobby/LobbyTest.h"

class LobbyShapes : public LobbyTest {};

TEST_F(LobbyShapes, EveryWindowLiesOnTheScreen)
{
	Shapes shapes(player, "/UIRoot");
	shapes.OnEach([&] {
		const auto doors = player.Find("UIRoot/Lobby/Doors").Get<QVGridScript>()->Cells();
		for (std::size_t i = 0; i < doors.size(); i++) {
			doors[i]->TouchClicked();
			shapes.Check("door " + std::to_string(i));
		}
	});
}
