#pragma once

#include "engine/Component.h"

// Brings a whole tree of widgets in front of others, or behind them.
class QVModifyAllDepth : public Component {
public:
	void ModifyAllDepth() { SetModify(GetObject(), value); }
	static void SetModify(Object &tree, int iValue);

private:
	int value = 0; // added to each depth; filled in by the template

	DESCRIBED(QVModifyAllDepth, Component)
};
