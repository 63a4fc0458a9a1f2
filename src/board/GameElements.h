#pragma once

#include "engine/Ref.h"
#include "garden/rules/Board.h"

#include <unordered_map>

class Object;
class OrientedBlock;

// What stands on the board, as the tables and the block templates have it: the rules' book of elements, and the
// template of each block. Read once the bundles are open.
class GameElements : public ElementBook {
public:
	static GameElements &GetInstance();

	// Reads the templates again when some were missing. False while they are not all there.
	bool Load();
	const ElementRule *Find(int kind) const override;
	bool HasRoomFor(int combined) const override;
	int RequiredHealth(int ground) const override;
	// The template of an element, an area or a kind of land; null for an unknown number.
	static Ref<OrientedBlock> Template(int id);
	// How many of the lowest level went into all elements of this one's type that lie on open ground or in the fog.
	static int GetSameTypeBlocksSumLvInMap(const Board &board, int element);

private:
	std::unordered_map<int, ElementRule> mRules;
	bool mIsLoaded = false;
};
