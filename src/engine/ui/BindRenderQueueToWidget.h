#pragma once

#include "engine/Component.h"

class Widget;

// Draws what its object shows at the place of a widget that it does not hang below, such as an element of the board
// between the paper of a window and the words on it.
class BindRenderQueueToWidget : public Component {
public:
	Ref<Widget> bindTarget; // none changes nothing

protected:
	void OnDrawBelow(DrawContext &context) override;

	DESCRIBED(BindRenderQueueToWidget, Component)
};
