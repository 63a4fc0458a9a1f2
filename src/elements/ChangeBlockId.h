#pragma once

#include "elements/ElementOperation.h"

// A place that waits for a building. It becomes another element as soon as a combine makes a building of its type.
class ChangeBlockId : public ElementOperation {
public:
	void Init(int changeId);
	bool AnswersTap() const override { return false; }

private:
	void HandleChangeBlockIdEvent(int combined);

	int m_ChangBlockId = 0;

	DESCRIBED(ChangeBlockId, ElementOperation)
};
