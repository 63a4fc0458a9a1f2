#pragma once

#include "engine/Component.h"

// Beside a background picture: it covers the whole screen, whatever its shape, in the picture's own proportions.
class TextureResizeScript : public Component {
protected:
	void OnStart() override { OnFrame(); }
	void OnFrame() override;

	DESCRIBED(TextureResizeScript, Component)
};

// The same for a widget that may be stretched, in one direction or both.
class QVUISpriteScale : public Component {
protected:
	void OnFrame() override;

private:
	bool modifyWidth = true, modifyHeight = true; // filled in by the template

	DESCRIBED(QVUISpriteScale, Component)
};
