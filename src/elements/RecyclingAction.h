#pragma once

#include "elements/ElementOperation.h"

class RecyclingUI;

// What the pearl merchants buy. On their days it bears their mark, and a tap offers to sell it.
class RecyclingAction : public ElementOperation {
public:
	// The type of such elements; 0 when there are none.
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
