#pragma once

#include "engine/Component.h"

class Sprite;

// The mark on the button that opens the order book. It shows one state for all buildings: goods that are ready, or else
// an order that can be begun, or else one that is at work.
class OrderBadge : public Component {
protected:
	void OnStart() override;

private:
	void Refresh();

	// Filled in by the template.
	Ref<Sprite> mMark;
	Ref<Object> mLight; // on while the mark tells that an order can be begun

	DESCRIBED(OrderBadge, Component)
};
