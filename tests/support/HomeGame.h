#pragma once

#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "engine/Camera.h"
#include "engine/Time.h"
#include "engine/input/Touches.h"
#include "garden/PlayerMap.h"
#include "garden/rules/Board.h"
#include "net/QVNetworkManager.h"
#include "records/gs_board.h"
#include "support/ServedGame.h"
#include "tutorial/GuideManager.h"
#include "tutorial/GuidePanelScript.h"
#include "windows/HomeScreen.h"
#include "windows/UIRootCacheManager.h"

#include <algorithm>
#include <utility>
#include <vector>

// The whole game with its home server, from the logo to the home board, and from there on as the test plays. The
// opening, the tutorials and the small workers are left out unless the test wants them. The workers walk about at
// random, and would get in the way of touches.
class HomeGame : public ServedGame {
protected:
	explicit HomeGame(bool withWorkers = false, bool withGuides = false, int level = 1)
		: ServedGame(level), mWithWorkers(withWorkers), mWithGuides(withGuides)
	{
		server.atFrameEnd = [this] {
			if (seesWindows)
				return;
			if (UIRootCacheManager::GetInstance().Peek())
				UIRootCacheManager::DoClear();
			GuidePanelSgl::Hidden();
		};
		Start();
	}

	void Start()
	{
		constexpr float OnTheSlowestLine = 60; // seconds
		LoadScene("UILogo");
		ASSERT_TRUE(player.PassUntil(
			[this] {
				if (!mWithGuides)
					Preferences::SetInt(LocalConstKey::NewGuide, 0);
				return TileMapEditorManager::instance && BoardStands();
			},
			OnTheSlowestLine));
		for (int guide = 0; guide < enGuide_GuideMax && !mWithGuides; guide++)
			GuideManager::GetInstance().ReMoveGuideClient(guide, false);
		if (!mWithGuides)
			homeScreen::ShowAllDoors();
		if (!mWithWorkers)
			TileMapEditorManager::instance->GetMap()->Change(SaveMapFlags::Tuvo).lstTuvo.clear();
	}
	static bool BoardStands() { return TileMapEditorManager::instance->GetBoard(); }
	// Ends the game as a crash would: nothing more is sent.
	void Kill()
	{
		QVNetworkManager::Connect("", 0);
		World::End();
	}

	Board &board() { return *TileMapEditorManager::instance->GetBoard(); }
	int At(Cell cell) { return board().At(cell) ? board().Find(board().At(cell))->element : 0; }
	Vec2 PlaceOf(Cell cell)
	{
		return Vec2(
			TileMapEditorManager::instance->EditCamera()->WorldToScreen(boardView::PlaceOf(board().GetLand(), cell)));
	}

	// Clears rows 18 to 26 of the land that is open from the start, and puts only these elements there.
	void LayOut(const std::vector<std::pair<Cell, int>> &elements)
	{
		const Ref<TileMapEdit> blocks = TileMapEditorManager::instance->Elements();
		for (int y = 18; y <= 26; y++)
			for (int x = 30; x <= 38; x++)
				if (board().At({x, y}))
					blocks->RemoveBlockAt({x, y});
		for (const auto &[cell, element] : elements)
			ASSERT_TRUE(blocks->CreateBlockAt(cell, element)) << element;
		LookAt(blocks->GetBlock(elements.at(0).first));
	}

	// Closes what opens by itself, and turns the wheel a little every five seconds as if the player went on, until this
	// window opens.
	bool PlayUntil(std::string_view window, float longest = 60)
	{
		return player.PassUntil(
			[&, next = 0.0]() mutable {
				const bool isThere = player.Sees(window);
				if (!isThere && UIRootCacheManager::GetInstance().Peek())
					UIRootCacheManager::GoBack();
				else if (!isThere && Time::Real() >= next) {
					next = Time::Real() + 5;
					Input::Pointer({400, 300});
					Input::Wheel(0.1f);
				}
				return isThere;
			},
			longest);
	}

	void LookAt(Ref<Object> object)
	{
		GlobalEventManager::GetInstance().SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, object);
		player.Pass(1);
	}

	// Returns the cells of all elements of this kind that can be picked up, the nearest to a cell first.
	std::vector<Cell> Near(Cell cell, int element)
	{
		std::vector<Cell> found;
		for (PieceId piece : board().Pieces())
			if (board().Find(piece)->element == element && board().CanPickUp(piece))
				found.push_back(board().Find(piece)->area.anchor);
		std::ranges::sort(found, {}, [cell](Cell other) {
			return (other.x - cell.x) * (other.x - cell.x) + (other.y - cell.y) * (other.y - cell.y);
		});
		return found;
	}

	// Drags two of these elements to a third one, so that they combine.
	void CombineThree(int element, Cell around)
	{
		const std::vector<Cell> three = Near(around, element);
		ASSERT_GE(three.size(), 3u) << element;
		LookAt(TileMapEditorManager::instance->Elements()->GetBlock(three[0]));
		const std::optional<Cell> beside = board().NearestFreeSpot(three[0], 1, 1);
		player.Drag(PlaceOf(three[1]), PlaceOf(*beside));
		player.Pass(0.7f);
		player.Drag(PlaceOf(three[2]), PlaceOf(three[0]));
		player.Pass(1);
	}

	// Whether windows and people who talk stay open. By default they are closed at once, as they would catch the
	// touches that are meant for the board.
	bool seesWindows = false;

private:
	const bool mWithWorkers;
	const bool mWithGuides;
};
