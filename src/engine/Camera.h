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

// In a template: one layer, or several as "[UI, PlayerUI]".
struct LayerSet {
	LayerMask mask = AllLayers;
};
template <>
struct FieldText<LayerSet> {
	static void Read(LayerSet &field, std::string_view text, FieldReader &);
};

// Looks at the objects of its layers and shows them on the screen, without perspective. The board has one camera, the
// UI another. Pixels and viewport (0 to 1) count from the bottom left; depths are world units in front of the camera.
class Camera : public Component {
public:
	// Half of the height that it sees, in world units.
	float orthographicSize = 5;
	// Cameras are drawn by rising depth, one over the other.
	float depth = 0;
	LayerSet layers;
	// What it paints in place of the screen, if any.
	RenderTexture target;
	// The background of the camera that is drawn first fills the screen; that of the others has no effect.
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

	// What it showed in the last frame that was drawn or collected.
	const DrawList &Shown() const { return mShown; }

	// All running cameras in the order of drawing.
	static const std::vector<Camera *> &All();
	// Collects what each of them shows now, without painting. The drawing step does it in each frame that is shown.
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
	float mShownUnit = 0; // pixels of a world unit in the last frame

	DESCRIBED(Camera, Component)
};
