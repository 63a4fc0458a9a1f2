#pragma once

#include "elements/ElementOperation.h"

// What a tap makes of a block: another element, or nothing. It comes after all else that the tap does, and only if that
// has worked.
class AfterClickOpetation : public ElementOperation {
public:
	// With 0 or less, the block goes. `changeOnClickInstantly`: a tap alone does it, and over a block of one cell a
	// bubble shows the result.
	void SetElementAfterClick(int elementAfterClick, bool changeOnClickInstantly);
	virtual void OnTriggerAfterClick();
	bool AnswersTap() const override { return m_ChangeOnClickInstantly; }

protected:
	bool OnClickTrigger() override { return m_ChangeOnClickInstantly; }
	void PlayClickDisappearEffect() const;

private:
	void Vanish();

	int m_ElementAfterClick = 0;
	bool m_ChangeOnClickInstantly = false;

	DESCRIBED(AfterClickOpetation, ElementOperation)
};
