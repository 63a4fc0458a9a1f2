#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Ray.h"

#include <optional>

// The shape by which touches and rays find an object (see Cast.h). Rigid bodies and walkers cannot pass through it,
// unless it is a trigger or lies on the screens. Its measures are in the object's own space.
class Collider : public Component {
public:
	bool isTrigger = false;

	Vec3 Centre() const { return centre; }
	void SetCentre(Vec3 newCentre);

	// Its point that is nearest to the given one, both in the world; the given point itself when that lies inside.
	virtual Vec3 Nearest(Vec3 point) const = 0;
	// How far along the ray it is met, if at all.
	virtual std::optional<float> Meet(const Ray &ray) const = 0;
	// At least the distance from its centre to its farthest part.
	virtual float Reach() const = 0;

protected:
	void OnEnabled() override;
	void OnDisabled() override;

	Vec3 centre{0};

	DESCRIBED(Collider, Component)
};

class BoxCollider : public Collider {
public:
	Vec3 Size() const { return size; }
	void SetSize(Vec3 newSize);

	Vec3 Nearest(Vec3 point) const override;
	std::optional<float> Meet(const Ray &ray) const override;
	float Reach() const override;

protected:
	// What it covers at this moment, if anything.
	struct Box {
		Vec3 middle, size;
	};
	virtual std::optional<Box> Covered() const { return Box{centre, size}; }

	Vec3 size{1};

	DESCRIBED(BoxCollider, Collider)
};

// With a height above twice the radius it is a capsule that stands upright.
class SphereCollider : public Collider {
public:
	float Radius() const { return radius; }
	float Height() const { return height; }

	Vec3 Nearest(Vec3 point) const override;
	std::optional<float> Meet(const Ray &ray) const override;
	float Reach() const override;

private:
	// Half the length of a capsule's upright core line; 0 for a ball.
	float CoreLength() const;

	float radius = 0.5f;
	float height = 0;

	DESCRIBED(SphereCollider, Collider)
};
