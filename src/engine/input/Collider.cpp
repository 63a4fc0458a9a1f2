#include "engine/input/Collider.h"

#include "engine/Object.h"
#include "engine/input/Cast.h"

#include <algorithm>
#include <cmath>
#include <limits>

DESCRIBE(Collider, centre, isTrigger)
DESCRIBE(BoxCollider, size)
DESCRIBE(SphereCollider, radius, height)

namespace {
// Converts a ray to the space of an object. Its direction keeps the object's scale, so distances along it are in world
// units.
std::optional<Ray> Inside(const Object &object, const Ray &ray)
{
	const Mat4 &world = object.WorldMatrix();
	if (std::abs(glm::determinant(world)) < 1e-20f)
		return {};
	const Mat4 toLocal = glm::inverse(world);
	return Ray{Vec3(toLocal * glm::vec4(ray.origin, 1)), Vec3(toLocal * glm::vec4(ray.direction, 0))};
}
}

void Collider::SetCentre(Vec3 newCentre)
{
	centre = newCentre;
	casts::Changed(*this);
}

void Collider::OnEnabled()
{
	casts::Add(*this);
}

void Collider::OnDisabled()
{
	casts::Remove(*this);
}

void BoxCollider::SetSize(Vec3 newSize)
{
	size = newSize;
	casts::Changed(*this);
}

float BoxCollider::Reach() const
{
	return glm::length(size) / 2;
}

Vec3 BoxCollider::Nearest(Vec3 point) const
{
	const auto [middle, full] = Covered().value_or(Box{centre, Vec3(0)});
	const Vec3 half = glm::abs(full) / 2.f, local = GetObject().ToLocal(point);
	const Vec3 nearest = glm::clamp(local, middle - half, middle + half);
	return nearest == local ? point : GetObject().ToWorld(nearest);
}

std::optional<float> BoxCollider::Meet(const Ray &ray) const
{
	const std::optional<Box> box = Covered();
	const std::optional<Ray> inside = Inside(GetObject(), ray);
	if (!box || !inside)
		return {};
	float first = 0, last = std::numeric_limits<float>::max();
	for (int axis = 0; axis < 3; axis++) {
		const float half = std::abs(box->size[axis]) / 2, lowest = box->middle[axis] - half,
					highest = box->middle[axis] + half;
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

float SphereCollider::Reach() const
{
	return std::max(radius, height / 2);
}

float SphereCollider::CoreLength() const
{
	return std::max(height / 2 - radius, 0.0f);
}

Vec3 SphereCollider::Nearest(Vec3 point) const
{
	const Vec3 local = GetObject().ToLocal(point), core = centre + Vec3(0, CoreLength(), 0);
	const Vec3 inside = glm::clamp(local, centre - (core - centre), core);
	const float away = glm::distance(local, inside);
	return away > radius ? GetObject().ToWorld(inside + (local - inside) * (radius / away)) : point;
}

std::optional<float> SphereCollider::Meet(const Ray &ray) const
{
	const std::optional<Ray> inside = Inside(GetObject(), ray);
	if (!inside)
		return {};
	// Of a capsule, only the sphere around the point of its core line that lies nearest to the ray is tested.
	const Vec3 direction = inside->direction, from = inside->origin - centre;
	const float length = glm::dot(direction, direction);
	const float half = CoreLength();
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
