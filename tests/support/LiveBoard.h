#pragma once

#include "garden/BoardCounters.h"
#include "model/GameManager.h"
#include "support/BoardScene.h"
#include "windows/UINetTipsSgl.h"

// The home board for a player who has signed in and has ten of everything that is counted. The test says what lies
// there, and taps it.
class LiveBoard : public BoardScene {
protected:
	LiveBoard()
	{
		GameManager::GetInstance().CreateActorFromNet();
		for (int id = eP_Gold; id < eP_Num; id++)
			BoardCounters::GetInstance().SetFromServer(ePropId(id), 10);
	}
	void Begin(const std::vector<std::pair<Cell, int>> &elements)
	{
		AnswerWith(elements);
		UINetTipsSgl::Hidden(); // no server answers the game's other requests
	}

	void Tap(Cell cell)
	{
		player.Click(PlaceOf(cell));
		player.Pass(0.6f); // until the game knows that this was no double click
	}
};
