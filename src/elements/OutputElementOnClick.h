#pragma once

#include "elements/ElementOperation.h"
#include "garden/WeightedGroups.h"

#include <string_view>

enum eOutputOnClickType {
	eOCT_Block,
	eOCT_HealthPoint,
	eOCT_LoveHeart,
};

// What a tap on a block gives: elements around it, healing for sick land, or hearts for sleeping workers. It is drawn
// once. Hearts come at each tap; all else lies ready in a producer (TimerOutputClickable), which hands it out.
class OutputElementOnClick : public ElementOperation {
public:
	// Weighted groups of elements, of healing points, or of the milliseconds by which a heart shortens a night.
	void Init(eOutputOnClickType type, std::string_view param);

	eOutputOnClickType Type() const { return m_type; }
	// The element that comes next; 0 when there is none.
	int GetCurrentOutputBlockId();
	// All elements that could have been drawn, each once.
	std::vector<int> ProbableOutputBlockId() const;
	// Some of it lies on the board, and the rest waits for room, also when the game begins again.
	bool IsBegun() const { return m_OutputIndex > 0; }
	// True when all of it is out. If nothing can come, the player is told why.
	bool OutputElement();

protected:
	bool OnClickTrigger() override { return m_type == eOCT_LoveHeart && OutputElement(); }

private:
	void FindElements();
	bool OutputBlocks();
	void GainForChestActivity();

	eOutputOnClickType m_type = eOCT_Block;
	std::vector<WeightedGroup> m_ProbableOutputElements;
	std::vector<int> mDrawn; // as the table has it, with numbers that stand for a list of elements
	std::vector<int> m_OutputElementList;
	int m_OutputIndex = 0;

	DESCRIBED(OutputElementOnClick, ElementOperation)
};
