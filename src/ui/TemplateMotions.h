#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/ui/TouchListener.h"

#include <string>
#include <vector>

class Animator;
class Panel;
class TrailRenderer;

// Components with which templates move or animate an object: a figure that a finger turns, water that flows, a light
// that faces the player.

// Turns an object about its upright axis while the player drags. The object may turn back by itself when the finger
// lifts.
class UITouchRotate : public Component, public TouchListener {
public:
	void TouchDragStarted() override { isDrag = true; }
	void TouchDragged(Vec2 pixels) override;
	void TouchDragEnded() override { isDrag = false; }

protected:
	void OnFrame() override;

private:
	// Filled in by the template.
	Ref<Object> RotateTarget; // the object that turns; by default this one
	float RotateSpeed = 10;
	bool openAutomationRotate = false;
	float RotateAngle = 0; // the angle to which it turns back, in degrees

	bool isDrag = false;

	DESCRIBED(UITouchRotate, Component)
};

// Moves the texture of the renderer or picture on the same object without end; the speed is in texture sizes a second.
class UVMove : public Component {
protected:
	void OnFrame() override;

private:
	float uSpeed = 10, vSpeed = 10; // filled in by the template

	DESCRIBED(UVMove, Component)
};

// A wheel of rays that shows a wait: it turns on by one ray ten times a second.
class WaitRotationScript : public Component {
public:
	void Rotate();

protected:
	void OnCreated() override { CallEvery<&WaitRotationScript::Rotate>(0, 0.1f); }

private:
	float iRotationAngle = 15; // degrees between two rays

	DESCRIBED(WaitRotationScript, Component)
};

// Turns about its upright axis so that its picture faces something, such as a camera.
class BillBoard : public Component {
protected:
	void OnFrame() override;

private:
	Ref<Object> mTargetCam; // filled in by the template

	DESCRIBED(BillBoard, Component)
};

// Keeps its object at the place of an item in a list (mCurPos). The nearer the item is to the middle, the larger is the
// object.
class CenterOnScaleScript : public Component {
protected:
	void OnStart() override { OnFrame(); }
	void OnFrame() override;

private:
	// Filled in by the template.
	Ref<Object> mCenterPosition, mCurPos;
	float mCenterScale = 1, mCommonScale = 0.5f;
	float mWidth = 10; // the distance from the middle at which it has the common scale

	DESCRIBED(CenterOnScaleScript, Component)
};

// Moves a group of objects to the local positions that an animation clip gives them.
class RelativePositonForAnimation : public Component {
protected:
	void OnFrame() override;

private:
	// Filled in by the template: one position for each object.
	std::vector<Vec3> positons;
	std::vector<Ref<Object>> transforms;

	DESCRIBED(RelativePositonForAnimation, Component)
};

// Keeps the particles on the same object moving while the game is paused.
class RealTimeParticle : public Component {
protected:
	void OnFrame() override;

	DESCRIBED(RealTimeParticle, Component)
};

// Clears the trail of an object that is shown again, so that no streak leads there from its old place.
class TrailRendererReSetScript : public Component {
protected:
	void OnEnabled() override;

private:
	Ref<TrailRenderer> mTrailRenderer; // filled in by the template; by default the one on the same object

	DESCRIBED(TrailRendererReSetScript, Component)
};

// Cuts the effects on the same object off at the edges of a panel in which they do not lie. Their shaders have to be
// "Custom/Alpha Blend Clip", "Custom/Particles Additive Clip" or "Skelda/Skeleton Fill".
class CustomUIClipper : public Component {
public:
	void Clip();
	Rect CalcClipArea() const;

protected:
	void OnStart() override { CallEvery<&CustomUIClipper::Clip>(0, 0.05f); }

private:
	Ref<Panel> m_targetPanel; // filled in by the template

	DESCRIBED(CustomUIClipper, Component)
};

// Draws an effect, with all its children, in front of others.
class QVParticlSortOrderScript : public Component {
public:
	void DoAddSortOrder();
	void DoSetSortOrder();

protected:
	void OnStart() override { DoAddSortOrder(); }

private:
	int sortOrder = 0; // filled in by the template

	DESCRIBED(QVParticlSortOrderScript, Component)
};

// Plays the sprite animation on the same object once every few seconds.
class SpriteAnimationControlScript : public Component {
public:
	void PlaySpriteAnimation();

protected:
	void OnStart() override;

private:
	float playDelayTime = 2; // filled in by the template

	DESCRIBED(SpriteAnimationControlScript, Component)
};

// Lets a clip tint the widget on the same object, and destroy the object at the end.
class QVWidgetColorScript : public Component {
public:
	void CloseEvent();

protected:
	void OnFrame() override;

private:
	Color mColor;

	DESCRIBED(QVWidgetColorScript, Component)
};

// Lets a clip choose the animation of the figure on the same object, by its number in strAnimations, from 1.
class SkeldaAnimationControlScript : public Component {
protected:
	void OnFrame() override;

private:
	int strAnimationIndex = 1;
	std::vector<std::string> strAnimations = {"animation", "anmation2"};

	int strCurrentIndex = 1;

	DESCRIBED(SkeldaAnimationControlScript, Component)
};

// Switches on an animator some seconds after the object has appeared. From then on nothing else can switch it off.
class AnimationPlayScript : public Component {
protected:
	void OnFrame() override;

private:
	// Filled in by the template.
	float iTime = 0;
	Ref<Animator> mAnimator;

	DESCRIBED(AnimationPlayScript, Component)
};
