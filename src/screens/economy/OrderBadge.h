#pragma once

#include "engine/Component.h"

class Sprite;

// On the door of the orders: how the one stands that is furthest.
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
