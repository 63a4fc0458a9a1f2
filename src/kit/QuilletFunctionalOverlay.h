#pragma once

#include "engine/Component.h"
#include "kit/MapCell.h"
#include "tilemap/Block.h"

#include <vector>

MapCell CellOf(const Block &block);

// What the game knows of one block besides how it looks: a lever, a price, a lesson. Derive from it.
class QuilletFunctionalObject : public Component {
public:
	void SetParentBlock(const Ref<Block> &block) { parentBlock = block; }
	const Ref<Block> &ParentBlock() const { return parentBlock; }
	// That of its block.
	MapCell Cell() const { return CellOf(*parentBlock); }

private:
	Ref<Block> parentBlock;

	DESCRIBED(QuilletFunctionalObject, Component)
};

// Finds the QuilletFunctionalObject of a cell. It sits on the object of a block map, which keeps it right while blocks
// are exchanged.
class QuilletFunctionalOverlay : public Component {
public:
	bool HasDataAt(const MapCell &cell) const { return bool(GetDataAt(cell)); }
	Ref<QuilletFunctionalObject> GetDataAt(const MapCell &cell) const;
	// Takes the place of what is known of the cell already, with a line in the log.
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
	// The first cell, and a line in the log, once the block is gone.
	MapCell GetTargetCoordinates() const;

private:
	Ref<Block> QuilletTarget_parentBlock;
	MapCell targetDifference;
};
