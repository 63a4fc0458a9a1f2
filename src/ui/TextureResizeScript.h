#pragma once

#include "engine/Component.h"

// Beside a picture behind everything: it covers the whole screen, whatever the shape of that, in its own proportions.
class TextureResizeScript : public Component {
protected:
	void OnStart() override { OnFrame(); }
	void OnFrame() override;

	DESCRIBED(TextureResizeScript, Component)
};
