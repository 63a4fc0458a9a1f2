#pragma once

#include "engine/Component.h"

class Sprite;

// On the door of the orders: how the one stands that is furthest.
class OrderBadge : public Component {
protected:
	void OnStart() override;

private:
	void Refresh();

	Ref<Sprite> mMark; // filled in by the template

	DESCRIBED(OrderBadge, Component)
};
