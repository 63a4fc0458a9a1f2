#pragma once

#include "engine/Layer.h"
#include "engine/Ray.h"
#include "engine/Ref.h"

#include <optional>

class Collider;

// What a ball meets first that rolls along a ray: what lies in the way of something wide.
struct SphereHit {
	Ref<Collider> collider;
	Vec3 point{0};
	Vec3 normal{0}; // away from what it met
	float distance = 0;
};
std::optional<SphereHit> CastSphere(const Ray &ray, float radius, LayerMask layers, float reach);
