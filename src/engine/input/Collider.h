#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Ray.h"

#include <optional>

// The shape by which touches and rays find an object (see Cast.h). Rigid bodies and walkers cannot pass through it,
// unless it is a trigger or lies on the screens. Its dimensions are in the object's local space.
class Collider : public Component {
public:
	bool isTrigger = false;

	Vec3 Centre() const { return centre; }
	void SetCentre(Vec3 newCentre);

	// Returns the point of the collider that is nearest to `point`, or `point` itself when that lies inside. Both are
	// in the world.
	virtual Vec3 Nearest(Vec3 point) const = 0;
	// Returns the distance along the ray at which it hits the collider, or nothing when it misses.
	virtual std::optional<float> Meet(const Ray &ray) const = 0;
	// Returns the radius of a sphere around the centre that contains the whole collider.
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
	// The box that the collider covers at this moment. Covered returns nothing when there is nothing to touch.
	struct Box {
		Vec3 middle, size;
	};
	virtual std::optional<Box> Covered() const { return Box{centre, size}; }

	Vec3 size{1};

	DESCRIBED(BoxCollider, Collider)
};

// A sphere or, with a height above twice the radius, an upright capsule.
class SphereCollider : public Collider {
public:
	float Radius() const { return radius; }
	float Height() const { return height; }

	Vec3 Nearest(Vec3 point) const override;
	std::optional<float> Meet(const Ray &ray) const override;
	float Reach() const override;

private:
	// Half the length of a capsule's core line; 0 for a sphere.
	float CoreLength() const;

	float radius = 0.5f;
	float height = 0;

	DESCRIBED(SphereCollider, Collider)
};
