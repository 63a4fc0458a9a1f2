#pragma once

#include "engine/Layer.h"
#include "engine/Math.h"
#include "engine/Ray.h"
#include "engine/Ref.h"

#include <functional>
#include <optional>
#include <vector>

class Collider;
class Object;

// The point where a ray hits a collider. With such rays, a touch finds a block, a creature or a button. Colliders are
// tested where they are at this moment.
struct Hit {
	Ref<Collider> collider;
	Ref<Object> object;
	Vec3 point{0};
	float distance = 0;
};

std::optional<Hit> CastRay(const Ray &ray, LayerMask layers, float reach);
// Returns everything that the ray hits on these layers, nearest first.
std::vector<Hit> CastRayThrough(const Ray &ray, LayerMask layers = AllLayers);

// Returns the colliders that overlap a sphere.
std::vector<Ref<Collider>> OverlapSphere(Vec3 middle, float radius, LayerMask layers = AllLayers);

// Visits all colliders that bodies and walkers cannot pass: no triggers, and nothing that lies on the screens.
void ForEachSolid(const std::function<void(Collider &)> &visit);

// Called by the colliders.
namespace casts {
void Add(Collider &collider);
void Remove(Collider &collider);
void Changed(Collider &collider);
}
