#pragma once

#include "elements/ElementOperation.h"

#include <string>

// When the block is tapped, gives the player what it stands for, such as coins, energy or magic sticks. Anything that
// the game does not count itself is requested from the server.
class AddPropertyOnClick : public ElementOperation {
public:
	// Three numbers, as "1#1#20": the kind, which counter, and how much; 0 is as much as the block's own count.
	void Init(const std::string &param);

protected:
	bool OnClickTrigger() override;

private:
	int m_type = 0;
	int m_property = 0;
	int m_num = 0;

	DESCRIBED(AddPropertyOnClick, ElementOperation)
};
