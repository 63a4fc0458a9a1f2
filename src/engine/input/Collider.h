#pragma once

#include "engine/Component.h"
#include "engine/Layer.h"
#include "engine/Math.h"
#include "engine/Ray.h"

#include <optional>
#include <vector>

// The body by which touches and rays find an object. It holds nothing up and pushes nothing away. Its measures are in
// the object's own space.
class Collider : public Component {
public:
	Vec3 centre{0};
	bool isTrigger = false;

	// How far along the ray it is met, if at all.
	virtual std::optional<float> Meet(const Ray &ray) const = 0;

	static const std::vector<Collider *> &All();

protected:
	void OnEnabled() override;
	void OnDisabled() override;
	// Whether the ray passes so far away that a closer look is not worth it.
	bool IsFarFrom(const Ray &ray, float radius) const;

private:
	int mPlace = -1;

	DESCRIBED(Collider, Component)
};

class BoxCollider : public Collider {
public:
	Vec3 size{1};

	std::optional<float> Meet(const Ray &ray) const override;

	DESCRIBED(BoxCollider, Collider)
};

// With a height above twice the radius it is a capsule that stands upright.
class SphereCollider : public Collider {
public:
	float radius = 0.5f;
	float height = 0;

	std::optional<float> Meet(const Ray &ray) const override;

	DESCRIBED(SphereCollider, Collider)
};

struct Hit {
	Ref<Collider> collider;
	Ref<Object> object;
	Vec3 point{0};
	float distance = 0;
};

// What a ray meets on these layers, nearest first. Placements are those of this moment.
std::optional<Hit> CastRay(const Ray &ray, LayerMask layers, float reach);
std::vector<Hit> CastRayThrough(const Ray &ray, LayerMask layers = AllLayers);
