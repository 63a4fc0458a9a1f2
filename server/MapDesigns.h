#pragma once

#include <map>
#include <string>
#include <vector>

// How a board looks before anybody has played on it, from the game's packed data. Each layer is a text: cells joined by
// ",", rows by line feeds.
struct MapDesign {
	std::string land;     // 0 for healthy land, else what makes it sick or useless
	std::string elements; // what lies there
	std::string areas;    // which area a cell belongs to
	std::string fog;
	std::vector<int> openAreas; // those that a new player has already
};

// By game rule, which is 1000 and the number of the map.
using MapDesigns = std::map<int, MapDesign>;

MapDesigns LoadMapDesigns(const std::string &dataFolder);
