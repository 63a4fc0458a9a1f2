#include "engine/input/Cast.h"

#include "engine/Object.h"
#include "engine/input/Collider.h"
#include "engine/ui/UIRoot.h"

#include <algorithm>
#include <unordered_map>

namespace {
// A collider with its bounding sphere, so that a ray can skip thousands of colliders without reading their objects. The
// sphere is updated when the object has moved.
struct Entry {
	const Object *object;
	Collider *collider;
	Vec3 middle{0};
	float radius = 0;
	std::uint32_t placement = 0;

	const Entry &Renewed()
	{
		if (placement == object->PlacementNumber())
			return *this;
		const Mat4 &world = object->WorldMatrix();
		const float scale =
			std::max({glm::length(Vec3(world[0])), glm::length(Vec3(world[1])), glm::length(Vec3(world[2]))});
		middle = Vec3(world * glm::vec4(collider->Centre(), 1));
		radius = collider->Reach() * scale;
		placement = object->PlacementNumber();
		return *this;
	}
	bool IsNear(Vec3 point, float reach) const { return glm::distance(point, middle) <= radius + reach; }
	bool IsNear(const Ray &ray) const
	{
		const Vec3 toMiddle = middle - ray.origin;
		const Vec3 aside = toMiddle - ray.direction * glm::dot(toMiddle, ray.direction);
		return glm::dot(aside, aside) <= radius * radius * 1.001f;
	}
};

std::vector<Entry> entries;
std::unordered_map<const Collider *, int> places;

template <class Found>
void ForEachHit(const Ray &ray, LayerMask layers, Found found)
{
	for (Entry &entry : entries) {
		if (!entry.Renewed().IsNear(ray) || !(layers >> entry.object->GetLayer() & 1))
			continue;
		if (const std::optional<float> distance = entry.collider->Meet(ray))
			found(entry, *distance);
	}
}

Hit MakeHit(const Entry &entry, const Ray &ray, float distance)
{
	return {*entry.collider, entry.collider->GetObject(), ray.At(distance), distance};
}
}

void casts::Add(Collider &collider)
{
	places[&collider] = entries.size();
	entries.push_back({&collider.GetObject(), &collider});
}

void casts::Remove(Collider &collider)
{
	const auto place = places.find(&collider);
	entries[place->second] = entries.back();
	places[entries.back().collider] = place->second;
	entries.pop_back();
	places.erase(&collider);
}

void casts::Changed(Collider &collider)
{
	if (const auto place = places.find(&collider); place != places.end())
		entries[place->second].placement = 0;
}

std::optional<Hit> CastRay(const Ray &ray, LayerMask layers, float reach)
{
	const Entry *nearest = nullptr;
	float least = reach;
	ForEachHit(ray, layers, [&](const Entry &entry, float distance) {
		if (distance > least || (nearest && distance == least))
			return;
		nearest = &entry;
		least = distance;
	});
	if (!nearest)
		return {};
	return MakeHit(*nearest, ray, least);
}

std::vector<Hit> CastRayThrough(const Ray &ray, LayerMask layers)
{
	std::vector<Hit> hits;
	ForEachHit(ray, layers, [&](const Entry &entry, float distance) { hits.push_back(MakeHit(entry, ray, distance)); });
	std::ranges::stable_sort(hits, {}, &Hit::distance);
	return hits;
}

std::vector<Ref<Collider>> OverlapSphere(Vec3 middle, float radius, LayerMask layers)
{
	std::vector<Ref<Collider>> found;
	for (Entry &entry : entries)
		if (layers >> entry.object->GetLayer() & 1 && entry.Renewed().IsNear(middle, radius) &&
			glm::distance(entry.collider->Nearest(middle), middle) <= radius)
			found.emplace_back(entry.collider);
	return found;
}

void ForEachSolid(const std::function<void(Collider &)> &visit)
{
	for (const Entry &entry : entries)
		if (!entry.collider->isTrigger && !entry.object->GetAbove<UIRoot>())
			visit(*entry.collider);
}
