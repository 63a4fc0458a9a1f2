#include "engine/input/Collider.h"

#include "engine/Object.h"

#include <algorithm>
#include <cmath>
#include <limits>

DESCRIBE(Collider, centre, isTrigger)
DESCRIBE(BoxCollider, size)
DESCRIBE(SphereCollider, radius, height)

namespace {
std::vector<Collider *> colliders;

// A ray in the space of an object. Its direction keeps the object's scale, so distances along it are those of the
// world.
std::optional<Ray> Inside(const Object &object, const Ray &ray)
{
	const Mat4 &world = object.WorldMatrix();
	if (std::abs(glm::determinant(world)) < 1e-20f)
		return {};
	const Mat4 toLocal = glm::inverse(world);
	return Ray{Vec3(toLocal * glm::vec4(ray.origin, 1)), Vec3(toLocal * glm::vec4(ray.direction, 0))};
}
}

const std::vector<Collider *> &Collider::All()
{
	return colliders;
}

void Collider::OnEnabled()
{
	mPlace = colliders.size();
	colliders.push_back(this);
}

void Collider::OnDisabled()
{
	colliders[mPlace] = colliders.back();
	colliders[mPlace]->mPlace = mPlace;
	colliders.pop_back();
}

bool Collider::IsFarFrom(const Ray &ray, float radius) const
{
	const Mat4 &world = GetObject().WorldMatrix();
	const float scale =
		std::max({glm::length(Vec3(world[0])), glm::length(Vec3(world[1])), glm::length(Vec3(world[2]))});
	const Vec3 toCentre = Vec3(world * glm::vec4(centre, 1)) - ray.origin;
	const Vec3 aside = toCentre - ray.direction * glm::dot(toCentre, ray.direction);
	return glm::dot(aside, aside) > radius * radius * scale * scale;
}

std::optional<float> BoxCollider::Meet(const Ray &ray) const
{
	if (IsFarFrom(ray, glm::length(size) / 2))
		return {};
	const std::optional<Ray> inside = Inside(GetObject(), ray);
	if (!inside)
		return {};
	float first = 0, last = std::numeric_limits<float>::max();
	for (int axis = 0; axis < 3; axis++) {
		const float lowest = centre[axis] - std::abs(size[axis]) / 2, highest = lowest + std::abs(size[axis]);
		const float start = inside->origin[axis], step = inside->direction[axis];
		if (std::abs(step) < 1e-9f) {
			if (start < lowest || start > highest)
				return {};
			continue;
		}
		const float one = (lowest - start) / step, other = (highest - start) / step;
		first = std::max(first, std::min(one, other));
		last = std::min(last, std::max(one, other));
	}
	if (first > last)
		return {};
	return first;
}

std::optional<float> SphereCollider::Meet(const Ray &ray) const
{
	const float half = std::max(height / 2 - radius, 0.0f);
	if (IsFarFrom(ray, radius + half))
		return {};
	const std::optional<Ray> inside = Inside(GetObject(), ray);
	if (!inside)
		return {};
	// The point of the upright core that lies nearest to the ray stands for the capsule's sphere there.
	const Vec3 direction = inside->direction, from = inside->origin - centre;
	const float length = glm::dot(direction, direction);
	float up = 0;
	if (half > 0) {
		const float flat = length - direction.y * direction.y;
		const float along =
			flat > 1e-9f ? -(from.x * direction.x + from.z * direction.z) / flat : -glm::dot(from, direction) / length;
		up = std::clamp(from.y + along * direction.y, -half, half);
	}
	const Vec3 toRay = from - Vec3(0, up, 0);
	const float middle = -glm::dot(toRay, direction) / length;
	const Vec3 nearest = toRay + direction * middle;
	const float deep = radius * radius - glm::dot(nearest, nearest);
	if (deep < 0)
		return {};
	const float reach = std::sqrt(deep / length);
	if (middle + reach < 0)
		return {};
	return std::max(middle - reach, 0.0f);
}

std::optional<Hit> CastRay(const Ray &ray, LayerMask layers, float reach)
{
	std::optional<Hit> nearest;
	for (Collider *collider : colliders) {
		if (!(layers >> collider->GetObject().GetLayer() & 1))
			continue;
		const std::optional<float> distance = collider->Meet(ray);
		if (distance && *distance <= reach && (!nearest || *distance < nearest->distance))
			nearest = {*collider, collider->GetObject(), ray.At(*distance), *distance};
	}
	return nearest;
}

std::vector<Hit> CastRayThrough(const Ray &ray, LayerMask layers)
{
	std::vector<Hit> hits;
	for (Collider *collider : colliders)
		if (layers >> collider->GetObject().GetLayer() & 1)
			if (const std::optional<float> distance = collider->Meet(ray))
				hits.push_back({*collider, collider->GetObject(), ray.At(*distance), *distance});
	std::ranges::stable_sort(hits, {}, &Hit::distance);
	return hits;
}
