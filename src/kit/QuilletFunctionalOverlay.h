#pragma once

#include "engine/Component.h"
#include "kit/MapCell.h"
#include "tilemap/Block.h"

#include <vector>

MapCell CellOf(const Block &block);

// The game's data about one block besides its look: a lever, a price, a lesson. Derive from this class to define it.
class QuilletFunctionalObject : public Component {
public:
	void SetParentBlock(const Ref<Block> &block) { parentBlock = block; }
	const Ref<Block> &ParentBlock() const { return parentBlock; }
	// Returns the cell of the block.
	MapCell Cell() const { return CellOf(*parentBlock); }

private:
	Ref<Block> parentBlock;

	DESCRIBED(QuilletFunctionalObject, Component)
};

// The list of a map's functional objects, which finds them by cell. It sits on the object of the block map, and the map
// updates it when blocks are replaced.
class QuilletFunctionalOverlay : public Component {
public:
	bool HasDataAt(const MapCell &cell) const { return bool(GetDataAt(cell)); }
	Ref<QuilletFunctionalObject> GetDataAt(const MapCell &cell) const;
	// Adds the data of a cell. Replaces data that the cell already has, and logs a warning.
	void AddData(const Ref<QuilletFunctionalObject> &data);
	Ref<QuilletFunctionalObject> RemoveDataAt(const MapCell &cell);

private:
	std::vector<Ref<QuilletFunctionalObject>> mapData;

	DESCRIBED(QuilletFunctionalOverlay, Component)
};

// A cell that keeps its distance to a block: where a door leads, or what a lever moves.
class QuilletTarget {
public:
	QuilletTarget(const Ref<Block> &parentBlock, const Ref<Block> &targetBlock);
	// Returns the cell. Returns cell 0, 0, and logs a warning, when the block no longer exists.
	MapCell GetTargetCoordinates() const;

private:
	Ref<Block> QuilletTarget_parentBlock;
	MapCell targetDifference;
};
