#pragma once

#include "elements/ElementOperation.h"

#include <string>

// A place that becomes another element as soon as a certain element lies on open ground, or is found.
class ChangeBlockIdOnNewFoundElement : public ElementOperation {
public:
	// The element that it waits for and what it then becomes, as "601#1601".
	void Init(const std::string &param);
	bool AnswersTap() const override { return false; }

private:
	void CheckChangeBlockId();
	void HandleChangeBlockIdEvent(int found);

	int m_NewFoundBlockId = 0;
	int m_ChangBlockId = 0;

	DESCRIBED(ChangeBlockIdOnNewFoundElement, ElementOperation)
};
