#pragma once

#include "engine/Component.h"

class Sprite;

// The mark on the door of the orders: the state of the order that is furthest.
class OrderBadge : public Component {
protected:
	void OnStart() override;

private:
	void Refresh();

	// Filled in by the template.
	Ref<Sprite> mMark;
	Ref<Object> mLight; // while an order can be made

	DESCRIBED(OrderBadge, Component)
};
