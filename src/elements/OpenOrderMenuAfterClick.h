#pragma once

#include "elements/ElementOperation.h"

// What EVENT_START_ORDER carries: the building that begins with an order, and the element that it is while it works.
struct EventArgs_StartOrder {
	int blockId = 0;
	int blockId_new = 0;
};
// What EVENT_FINISH_ORDER_IMMEDIATELY carries: the building at work that is to be ready at once.
struct EventArgs_FinishOrderImmediately {
	int blockId = 0;
};

// A building that takes orders. While it waits, a bubble over it shows what the customer wants, with a mark once the
// player has what that takes; while it works, an hourglass. A tap opens the window of the order.
class OpenOrderMenuAfterClick : public ElementOperation {
public:
	enum Menu { Waiting = 1, Cooking = 2 };
	void Init(int type);
	bool AnswersTap() const override; // until there are customers, it only tells what it is
	// Seconds until the order is done.
	float ProgressLeftTime() const;

protected:
	bool OnClickTrigger() override;

private:
	void HandleStartOrderEvent(const EventArgs_StartOrder &start);
	void HandleFinishOrderImmediatelyEvent(const EventArgs_FinishOrderImmediately &finish);
	void HandleShopRefreshEvent();
	void ShowOrder();
	// Whether an event about such a building is meant for this one: of several equal buildings, only the first works at
	// orders.
	bool IsMeant(int element) const;

	int m_OrderMenuType = 0;
	int m_OrderBlockID = 0;

	DESCRIBED(OpenOrderMenuAfterClick, ElementOperation)
};
