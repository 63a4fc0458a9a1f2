#pragma once

#include "engine/Object.h"
#include "engine/motion/Tween.h"

// The kinds of tweens. Each says which value of its object it changes.

template <class T>
T Mix(T from, T to, float way)
{
	return glm::mix(from, to, way);
}
inline Color Mix(Color from, Color to, float way)
{
	return {Mix(from.r, to.r, way), Mix(from.g, to.g, way), Mix(from.b, to.b, way), Mix(from.a, to.a, way)};
}

template <class T>
class ValueTween : public Tween {
public:
	T from{};
	T to{};

	void SetStartToCurrentValue() override { from = GetValue(); }
	void SetEndToCurrentValue() override { to = GetValue(); }

protected:
	virtual T GetValue() const = 0;
	virtual void SetValue(T value) = 0;
	void OnUpdate(float factor, bool) override { SetValue(Mix(from, to, factor)); }
};

template <Vec3 (Object::*Get)() const, void (Object::*Set)(Vec3)>
class PlacementTween : public ValueTween<Vec3> {
protected:
	Vec3 GetValue() const override { return (GetObject().*Get)(); }
	void SetValue(Vec3 value) override { (GetObject().*Set)(value); }
};

// Moves the object within its parent.
class PositionTween : public PlacementTween<&Object::LocalPosition, &Object::SetLocalPosition> {
	DESCRIBED(PositionTween, Tween)
};

class WorldPositionTween : public PlacementTween<&Object::Position, &Object::SetPosition> {
	DESCRIBED(WorldPositionTween, Tween)
};

class ScaleTween : public PlacementTween<&Object::LocalScale, &Object::SetLocalScale> {
public:
	ScaleTween() { from = to = Vec3(1); }

	DESCRIBED(ScaleTween, Tween)
};

// Turns the object within its parent, in degrees about each axis, so that it can go round several times.
class RotationTween : public PlacementTween<&Object::LocalAngles, &Object::SetLocalAngles> {
	DESCRIBED(RotationTween, Tween)
};

// Changes the colour of the first component on the object that has one.
class ColorTween : public ValueTween<Color> {
protected:
	Color GetValue() const override;
	void SetValue(Color value) override;

	DESCRIBED(ColorTween, Tween)
};

class AlphaTween : public ValueTween<float> {
public:
	AlphaTween() { from = to = 1; }

protected:
	float GetValue() const override;
	void SetValue(float value) override;

	DESCRIBED(AlphaTween, Tween)
};

// Changes the width and height of the widget on the object.
class SizeTween : public ValueTween<Vec2> {
protected:
	Vec2 GetValue() const override;
	void SetValue(Vec2 value) override;

	DESCRIBED(SizeTween, Tween)
};

// Changes how much the camera on the object sees: its orthographic size.
class ZoomTween : public ValueTween<float> {
protected:
	float GetValue() const override;
	void SetValue(float value) override;

	DESCRIBED(ZoomTween, Tween)
};
