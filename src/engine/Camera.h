#pragma once

#include "engine/Component.h"
#include "engine/Layer.h"
#include "engine/Math.h"
#include "engine/Ray.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/RenderTexture.h"

#include <vector>

class Canvas;
struct CameraView;

// A set of layers. Templates write one layer, or several as "[UI, PlayerUI]".
struct LayerSet {
	LayerMask mask = AllLayers;
};
template <>
struct FieldText<LayerSet> {
	static void Read(LayerSet &field, std::string_view text, FieldReader &);
};

// A camera without perspective, which shows the objects of its layers on the screen. The board has one, the UI another.
// Pixels and viewport coordinates (0 to 1) count from the bottom left; depths are world units in front of the camera.
class Camera : public Component {
public:
	// Half the height of the view, in world units.
	float orthographicSize = 5;
	// Cameras are drawn in the order of their depths, the highest one last.
	float depth = 0;
	LayerSet layers;
	// The texture that the camera paints in place of the screen, if any.
	RenderTexture target;
	// Only the background of the camera that is drawn first is used. It fills the screen.
	Color background{0, 0, 0, 1};

	Vec3 WorldToScreen(Vec3 point) const;
	Vec3 ScreenToWorld(Vec3 pixel) const;
	Vec3 WorldToViewport(Vec3 point) const;
	Vec3 ViewportToWorld(Vec3 point) const;
	static Vec3 ScreenToViewport(Vec3 pixel);
	Ray ScreenToRay(Vec2 pixel) const;
	Ray ViewportToRay(Vec2 point) const;
	static float Aspect();

	// An object's place in the drawing order, and the area in which it is visible. Touches find the top widget by it.
	struct Place {
		DrawOrder order;
		Rect clip;
	};
	Place PlaceOf(const Object &object) const;

	// Returns what the camera showed when CollectAll was called last.
	const DrawList &Shown() const { return mShown; }

	// All running cameras in the order of drawing.
	static const std::vector<Camera *> &All();
	// Collects what each camera shows now, without painting. The drawing step calls this in each frame that is shown.
	static void CollectAll();
	static void PaintAll(Canvas &canvas);

protected:
	void OnEnabled() override;
	void OnDisabled() override;

private:
	Vec2 ViewSize() const;
	CameraView GetView() const;
	CameraView GetShownView();

	DrawList mShown;
	float mShownUnit = 0; // how many pixels a world unit took in the last frame

	DESCRIBED(Camera, Component)
};
