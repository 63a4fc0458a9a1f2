#pragma once

#include "elements/ElementOperation.h"

// What a tap makes of a block: another element, or nothing. The other things that a tap does come first, and only when
// they have worked.
class AfterClickOpetation : public ElementOperation {
public:
	// 0 and below: the block goes. Some change as soon as they are tapped, and show what they hold.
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
