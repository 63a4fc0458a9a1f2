#pragma once

#include "engine/Component.h"

// On the object of a background picture: makes it cover the whole screen, whatever its shape, in its own proportions.
class TextureResizeScript : public Component {
protected:
	void OnStart() override { OnFrame(); }
	void OnFrame() override;

	DESCRIBED(TextureResizeScript, Component)
};

// Makes a widget that may be stretched cover the whole screen, in one direction or both.
class QVUISpriteScale : public Component {
protected:
	void OnFrame() override;

private:
	bool modifyWidth = true, modifyHeight = true; // filled in by the template

	DESCRIBED(QVUISpriteScale, Component)
};
