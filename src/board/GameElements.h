#pragma once

#include "engine/Ref.h"
#include "garden/rules/Board.h"

#include <unordered_map>

class Object;
class OrientedBlock;

// All kinds of elements, read from the tables and the block templates: the book of elements for the rules of the board,
// and the template of each block.
class GameElements : public ElementBook {
public:
	static GameElements &GetInstance();

	// Reads everything, unless that was done before. Returns false while the bundles with the templates are missing.
	bool Load();
	const ElementRule *Find(int kind) const override;
	bool HasRoomFor(int combined) const override;
	int RequiredHealth(int ground) const override;
	// The template of an element, an area or a kind of land; null for an unknown number.
	static Ref<OrientedBlock> Template(int id);
	// Returns how much all elements of the same type as `element` are worth together, in elements of the lowest level.
	// Elements on open ground and in the fog count.
	static int GetSameTypeBlocksSumLvInMap(const Board &board, int element);

private:
	std::unordered_map<int, ElementRule> mRules;
	bool mIsLoaded = false;
};
