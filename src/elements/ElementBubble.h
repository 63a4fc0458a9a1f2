#pragma once

#include "elements/Bubble.h"

#include <cstddef>

// A bubble with elements that have no place on the board yet. A tap lets out as many as there is room for.
class ElementBubble : public Bubble {
public:
	void AddBlocks(int element, int count);
	void ReleaseBubble() override;

protected:
	void OnFrame() override;

private:
	std::size_t mShownCount = 0; // the number of elements when the pictures were made

	DESCRIBED(ElementBubble, Bubble)
};
