#pragma once

#include "engine/Math.h"
#include "engine/Object.h"

#include <array>
#include <functional>
#include <optional>
#include <variant>

class Camera;
struct Gesture;

// The player's view of the board: one finger pans it, two fingers or the wheel zoom, and
// EVENT_EDIT_MAP_CAMERA_FOCUS_ON makes it glide, either to an object or by a part of the view (a Vec2). The ground that
// can be seen lies between two markers of the scene, or the camera itself stays within bounds.
//
// The view never moves away under a player who aims at something: moves that he has not asked for by a touch wait until
// his hand rests, and while the view moves by itself, nothing on the board can be touched. While a finger carries
// something, only the edge of the screen moves the view.
class CameraHandler : public Component {
public:
	// Sets whether the player can move the view. While he cannot, the view does not glide to anything either.
	void SetTapwellAction(bool bEnable);
	// Sets whether the current swipe moves the view.
	void SetDragable(bool isDragable) { m_bEnabledDrag = isDragable; }
	// Sets whether two fingers zoom.
	void SetPinchable(bool isPinchable) { m_bEnabledPinch = isPinchable; }
	// Sets whether the board is drawn at all.
	void SetCameraRootState(bool isShown) { GetObject().SetActive(isShown); }
	static bool CheckPointInScreen(const Camera &camera, Vec3 place);
	// The corners of what a camera sees at some distance, in the order top left, top right, bottom left, bottom right.
	static std::array<Vec3, 4> GetCameraFovPositionByDistance(const Camera &camera, float distance);
	// Called when a swipe begins. Returns whether something lies there that the swipe moves instead of the view.
	std::function<bool(Vec2 pixel)> isTaken;
	// Called when the view leaves a place by itself, so that panels over that place can close.
	std::function<void()> onLeaves;
	// Whether the view is moving by itself, or has just begun to: a finger that comes down now was meant for what lay
	// there before.
	bool HasSlippedAway() const { return mLed > 0; }

	// Moves the view smoothly to a size and a place, which may lie beyond the map: the intro shows the sea there.
	void MoveCameraToTarget(Vec3 localPosition, float orthographicSize, float seconds);
	// Moves the view as MoveCameraToTarget does, but never beyond the map. For tutorials.
	void GlideOnMap(Vec3 localPosition, float orthographicSize, float seconds);
	// To be called after a tutorial that has zoomed in. Zooms out to the size that the player had chosen, or else to
	// the usual one, once he does nothing for a moment and isKeptNear returns false. If the view goes to an object
	// before that, it does both in one move.
	void ReturnToOwnSize(std::function<bool()> isKeptNear);
	// Glides to an object or by a part of the view: at once in answer to a tap, otherwise when the player's hand rests.
	using Target = std::variant<Ref<Object>, Vec2>;
	void Show(const Target &target);

	// Zooms the view. The ground under `zoomPos` stays under it, as far as the edge of the map allows.
	void ZoomCamera(float offset, float speed, Vec2 zoomPos);
	// Moves the view along with a finger that is now at `newPanPosition`, up to the edge of the map.
	void PanCamera(Vec2 newPanPosition);

protected:
	void OnCreated() override;
	void OnFrame() override;

private:
	struct Sight {
		Vec3 place;
		float size;
	};

	void OnDragStart(const Gesture &gesture);
	void OnDrag(const Gesture &gesture);
	void OnDragEnd(const Gesture &gesture);
	void OnPinchIn(const Gesture &gesture) { Pinch(gesture, -1); }
	void OnPinchOut(const Gesture &gesture) { Pinch(gesture, 1); }
	void OnPinchEnd(const Gesture &) { m_IsPinching = false; }
	void HandleMapEditCameraFocusEvent(const Target &target);
	void GlideTo(const Target &target);
	void LeadFor(float seconds);

	bool FitScreen();
	float OwnSize() const;
	float LargestSize() const;
	float FarthestSize() const;
	void KeepSight();
	void ZoomBack(Vec3 way);
	void Pinch(const Gesture &gesture, int direction);
	void Fling(Vec2 step);
	void Stop();
	Vec3 GroundAt(Vec2 viewportPoint) const;
	Vec3 GroundUnder(Vec2 pixel) const;
	Vec2 SeenGround() const;
	void MoveBy(Vec3 way);
	void CheckBorder2();

	float ZoomBounds_Min = 3;
	// The largest size of the view in a window of the design's height. A higher window shows more.
	float ZoomBounds_Max = 6.5f;
	float mUsualSize = 0; // the size of the view while the player has never zoomed
	float mShape = 1;     // on this screen, all sizes of the view are larger by this factor
	float mNearer = 1;    // and the current one is smaller by this, as the map or the screen is too small for it
	Vec2 mScreen{0};
	Vec3 mChosen{0}, mPushedTo{0}; // the place of the view before the screen changed, and after that
	Ref<Camera> cam;
	Ref<Object> mTopLeft;
	Ref<Object> mBottomRight;
	float BoundsMinX = 0, BoundsMaxX = 0, BoundsMinZ = 0, BoundsMaxZ = 0; // for the camera, in scenes without markers
	Vec2 mFirstSeenGround{0};

	bool m_CameraLocked = false;
	bool m_bEnabledDrag = false; // whether the current swipe moves the view
	bool m_bEnabledPinch = true;
	Vec2 lastPanPosition{0};
	bool m_IsPinching = false;
	Vec2 m_PinchCenterPos{0};
	std::optional<Sight> mGuided; // the place and size to which the view has moved by itself, until it moves on
	bool mReturns = false;        // whether the view still has to zoom out for ReturnToOwnSize
	std::function<bool()> mIsKeptNear;
	Vec3 mGlideStep{0}; // the way that the view glides in each frame
	int mGlideFrames = 0;
	std::optional<Target> mWanted; // where the view goes when the player's hand rests
	float mLed = 0;                // seconds for which HasSlippedAway is still true

	DESCRIBED(CameraHandler, Component)
};
