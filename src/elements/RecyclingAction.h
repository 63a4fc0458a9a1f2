#pragma once

#include "elements/ElementOperation.h"

class RecyclingUI;

// Lets the player sell an element to the pearl merchants. On the days when they are there, the block has their mark,
// and a tap on it offers to sell it.
class RecyclingAction : public ElementOperation {
public:
	// The type of the elements that merchants buy; 0 when there are none.
	static int WhatMerchantsBuy();

	void Init();
	bool AnswersTap() const override;

protected:
	void HandleMapClickBlockEvent(const Ref<Object> &block) override;

private:
	void HandleTouchElement(const Ref<Object> &block);
	void Hide();
	void OnBtnCallBack();

	Ref<RecyclingUI> m_RecyclingUI;

	DESCRIBED(RecyclingAction, ElementOperation)
};
