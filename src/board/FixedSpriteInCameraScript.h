#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <optional>

enum FixedSpriteInCameraScriptAlignment {
	FixedSpriteInCameraScriptAlignment_LeftTop,
	FixedSpriteInCameraScriptAlignment_Top,
	FixedSpriteInCameraScriptAlignment_RightTop,
	FixedSpriteInCameraScriptAlignment_Left,
	FixedSpriteInCameraScriptAlignment_Center,
	FixedSpriteInCameraScriptAlignment_Right,
	FixedSpriteInCameraScriptAlignment_LeftButtom,
	FixedSpriteInCameraScriptAlignment_Buttom,
	FixedSpriteInCameraScriptAlignment_RightButtom
};
template <>
struct EnumNames<FixedSpriteInCameraScriptAlignment> {
	static constexpr std::string_view names[] = {
		"leftTop", "top", "rightTop", "left", "center", "right", "leftBottom", "bottom", "rightBottom"};
};

// Keeps something of the board's scene at one place of the view, and equally large there whatever the zoom: over the
// place that the home screen keeps free for the bin, or beside an edge.
class FixedSpriteInCameraScript : public Component {
protected:
	void OnLate() override;

private:
	std::optional<Vec2> OverTrash() const;
	Vec2 AtEdge() const;

	bool mIsInUI = true;
	float fTraScale = 0.25f; // the size, as a part of half the view's height
	// Only for a place beside an edge: which edge it is; the distance from it in pixels (x, y); and the height over the
	// board (-z).
	FixedSpriteInCameraScriptAlignment type = FixedSpriteInCameraScriptAlignment_Buttom;
	Vec3 ScreenPosition{0, 70, -12.5f};

	DESCRIBED(FixedSpriteInCameraScript, Component)
};
