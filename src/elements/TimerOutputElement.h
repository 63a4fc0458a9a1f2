#pragma once

#include "elements/ElementOperation.h"
#include "garden/ProgressManager.h"
#include "garden/WeightedGroups.h"

// Puts elements around its block, without a tap. The first one comes after some time; from then on, a cell beside the
// block that becomes free is filled at once.
class TimerOutputElement : public ElementOperation {
public:
	void Init();
	bool AnswersTap() const override { return false; }

protected:
	void OnFrame() override;

private:
	Ref<Progress> m_Progress;
	std::vector<WeightedGroup> m_OutputElements;

	DESCRIBED(TimerOutputElement, ElementOperation)
};
