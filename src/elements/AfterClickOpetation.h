#pragma once

#include "elements/ElementOperation.h"

// Turns a block into another element, or removes it, after it was tapped. This comes after all other operations of the
// tap, and only if one of them had an effect.
class AfterClickOpetation : public ElementOperation {
public:
	// With an element of 0 or less, the block disappears. With `changeOnClickInstantly`, a tap alone is enough, and a
	// bubble over blocks of one cell shows the result.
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
