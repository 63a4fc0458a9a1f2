#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Ray.h"

#include <optional>

// The body by which touches and rays find an object (see Cast.h). It holds nothing up and pushes nothing away. Its
// measures are in the object's own space.
class Collider : public Component {
public:
	bool isTrigger = false;

	Vec3 Centre() const { return centre; }
	void SetCentre(Vec3 newCentre);

	// How far along the ray it is met, if at all.
	virtual std::optional<float> Meet(const Ray &ray) const = 0;
	// No part of it is further away from its centre.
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

	std::optional<float> Meet(const Ray &ray) const override;
	float Reach() const override;

protected:
	std::optional<float> MeetBox(const Ray &ray, Vec3 middle, Vec3 full) const;

	Vec3 size{1};

	DESCRIBED(BoxCollider, Collider)
};

// With a height above twice the radius it is a capsule that stands upright.
class SphereCollider : public Collider {
public:
	float Radius() const { return radius; }
	void SetRadius(float newRadius);

	std::optional<float> Meet(const Ray &ray) const override;
	float Reach() const override;

private:
	float radius = 0.5f;
	float height = 0;

	DESCRIBED(SphereCollider, Collider)
};
