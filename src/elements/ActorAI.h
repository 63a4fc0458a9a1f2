#pragma once

#include "engine/Component.h"

// A creature on the board. So far none can be made.
class ActorAI : public Component {
public:
	int m_AIType = 0;
	int m_BlockId = 0; // the element that it is, or carries
};
