#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Math.h"
#include "engine/Object.h"
#include "garden/rules/Cell.h"

#include <string>
#include <vector>

struct EventArgs_Drag_Block;

// Arrows over the board that point at something for the player. A block has at most one arrow, which follows it and
// disappears with it.
class BoardHints : public QVMonoSignleton<BoardHints> {
public:
	// Shows an arrow for some seconds, or without an end when the duration is not above 0. Returns the arrow.
	Ref<Object> ShowArrowHint(Vec3 position, float duration = -1, Ref<Object> block = nullptr);
	Ref<Object> ShowArrowHint(Cell cell, float duration = -1, Ref<Object> block = nullptr);
	void RemoveArrowHint(Ref<Object> block);
	void DestroyArrowHints();
	// Returns the blocks with an arrow that does not disappear by itself.
	std::vector<Ref<Object>> PointedAt() const;
	// Points at a block for a moment, and brings it into view unless it is there already.
	void PointAt(Object &block);
	// Brings into view, and points at, the first element of a list that lies on the board: "601#602", or "601#5|602#5"
	// when five of a kind are needed. Returns its block, or null.
	Ref<Object> FindBlockTarget(const std::string &elements);

protected:
	void OnCreated() override;
	void OnLate() override;

private:
	struct Hint {
		Ref<Object> arrow;
		Ref<Object> block;
		bool isBound; // whether the arrow belongs to a block
		double end;   // when the arrow disappears, in game time
	};

	void HandleDragBlocktEvent(const EventArgs_Drag_Block &drag);
	void HandleJumpToBuilding(int element);

	std::vector<Hint> m_ArrowHints;

	DESCRIBED(BoardHints, Component)
};
