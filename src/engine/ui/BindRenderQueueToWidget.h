#pragma once

#include "engine/Component.h"

class Widget;

// Draws its object in the order of a widget that is not above it in the tree, such as an element of the board between
// the paper of a window and the words on it.
class BindRenderQueueToWidget : public Component {
public:
	Ref<Widget> bindTarget; // with none, nothing changes

protected:
	void OnDrawBelow(DrawContext &context) override;

	DESCRIBED(BindRenderQueueToWidget, Component)
};
