#pragma once

#include "engine/Layer.h"
#include "engine/Ray.h"
#include "engine/Ref.h"

#include <optional>

class Collider;

// The first thing that a sphere hits when it moves along a ray.
struct SphereHit {
	Ref<Collider> collider;
	Vec3 point{0};
	Vec3 normal{0}; // the direction away from the surface that was hit
	float distance = 0;
};
std::optional<SphereHit> CastSphere(const Ray &ray, float radius, LayerMask layers, float reach);
