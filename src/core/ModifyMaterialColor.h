#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

// Tints its object's picture in a colour that an animation can drive.
class ModifyMaterialColor : public Component {
protected:
	void OnStart() override { mColor = Color(); }
	void OnFrame() override;

private:
	Color mColor{0, 0, 0, 0};

	DESCRIBED(ModifyMaterialColor, Component)
};
