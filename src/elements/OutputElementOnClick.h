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
	// `param` has weighted groups of elements, of healing points, or of milliseconds by which a heart shortens a night.
	void Init(eOutputOnClickType type, std::string_view param);

	eOutputOnClickType Type() const { return m_type; }
	// The element that comes next; 0 when there is none.
	int GetCurrentOutputBlockId();
	// All elements that could have been drawn, each once.
	std::vector<int> ProbableOutputBlockId() const;
	// Whether some of the elements are on the board already. The others wait for room, even across restarts of the
	// game.
	bool IsBegun() const { return m_OutputIndex > 0; }
	// Gives what was drawn. Returns true when nothing is left inside. If nothing can come out, tells the player why.
	bool OutputElement();

protected:
	bool OnClickTrigger() override { return m_type == eOCT_LoveHeart && OutputElement(); }

private:
	void FindElements();
	bool OutputBlocks();
	void GainForChestActivity();

	eOutputOnClickType m_type = eOCT_Block;
	std::vector<WeightedGroup> m_ProbableOutputElements;
	std::vector<int> mDrawn; // the group that was drawn, as in the table: some numbers stand for a list
	std::vector<int> m_OutputElementList;
	int m_OutputIndex = 0;

	DESCRIBED(OutputElementOnClick, ElementOperation)
};
