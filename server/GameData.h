#pragma once

#include "records/qv_element.h"
#include "records/qv_progress.h"
#include "records/qv_shop.h"
#include "records/qv_text.h"
#include "server/Settings.h"

#include <map>
#include <string>
#include <vector>

// How a board looks before anybody has played on it. Each layer is a text: cells joined by ",", rows by line feeds.
struct MapDesign {
	std::string land;     // 0 for healthy land, else what makes it sick or useless
	std::string elements; // the elements on the cells
	std::string areas;    // which area a cell belongs to
	std::string fog;
	std::vector<int> openAreas; // areas that are open for a new player
	struct Worker {
		int element;
		float x, z; // on the ground
	};
	std::vector<Worker> workers; // the small workers that are there from the start
};

// The maps and tables of the game, from the same data that the players have, and the settings of this server.
struct GameData {
	std::map<int, MapDesign> maps;            // by game rule: 1000 plus the number of the map
	std::map<std::string, MapDesign> gardens; // by name: all maps of the home's size, on which a player can begin

	ServerSettings settings;

	QVGame::Achievement mainTasks;
	QVGame::ActivityTime activities;
	QVGame::DayTask dayTasks;
	QVGame::Element elements;
	QVGame::Exp levels;
	QVGame::Global values;
	QVGame::Shop shop;
	QVGame::SevenDayAward loginDays;
	QVGame::SignIn signIns;
	QVGame::Store store;
	std::map<std::string, QVGame::Language> languages; // by their short names

	// Loads everything from the folder with the packed data. Throws when something is missing or damaged.
	static GameData Load(const std::string &folder);

	// A text of the game in a language ("en"), or in English where that language lacks it; empty when there is none.
	std::string Text(const std::string &language, int id) const;
	// A value of the table "Global"; 0 when it is missing or no whole number.
	int Value(int id) const;
	std::string ValueText(int id) const;
};

// The first row with this value in a column; null when there is none.
template <class Table, class Row, class Value>
const Row *FindRow(const Table &table, Value Row::*column, const Value &value)
{
	for (const auto &row : table.mSzDataList)
		if ((*row).*column == value)
			return &*row;
	return nullptr;
}
