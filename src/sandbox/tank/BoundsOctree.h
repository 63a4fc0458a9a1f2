#pragma once

#include "engine/Math.h"

#include <algorithm>
#include <array>
#include <memory>
#include <vector>

// A box along the axes of the world.
struct Bounds {
	Vec3 centre{0};
	Vec3 size{0};

	bool Contains(const Bounds &other) const
	{
		return glm::all(glm::lessThanEqual(glm::abs(other.centre - centre) + other.size / 2.f, size / 2.f));
	}
	bool Touches(const Bounds &other) const
	{
		return glm::all(glm::lessThanEqual(glm::abs(other.centre - centre), (size + other.size) / 2.f));
	}
};

// An octree: finds things by where they are. Each node also takes things that reach a little over its edge, as far as
// its looseness allows (1 to 2 times its size), so that small things on a border need not lie in a large node.
template <class Thing>
class BoundsOctree {
public:
	BoundsOctree(float worldSize, Vec3 centre, float leastSize, float looseness)
		: mLeastSize(leastSize), mLooseness(std::clamp(looseness, 1.f, 2.f)),
		  mRoot(std::make_unique<Node>(centre, worldSize))
	{
	}

	void Add(Thing thing, const Bounds &bounds)
	{
		while (!Loose(*mRoot).Contains(bounds) && mRoot->size < 1e9f)
			GrowTowards(bounds.centre);
		Node *node = mRoot.get();
		while (Node *below = RoomBelow(*node, bounds))
			node = below;
		node->entries.push_back({thing, bounds});
		mCount++;
	}
	// Removes a thing, even if it has moved since it was added. Returns false when it was not there.
	bool Remove(const Thing &thing)
	{
		const bool isRemoved = RemoveBelow(*mRoot, thing);
		mCount -= isRemoved;
		return isRemoved;
	}
	std::vector<Thing> Touching(const Bounds &area) const
	{
		std::vector<Thing> found;
		Collect(*mRoot, area, found);
		return found;
	}
	int Count() const { return mCount; }

private:
	struct Entry {
		Thing thing;
		Bounds bounds;
	};
	struct Node {
		Node(Vec3 centre, float size) : centre(centre), size(size) {}

		Vec3 centre;
		float size;
		std::vector<Entry> entries;
		std::array<std::unique_ptr<Node>, 8> below;
	};

	Bounds Loose(const Node &node) const { return {node.centre, Vec3(node.size * mLooseness)}; }

	static int PartOf(const Node &node, Vec3 point)
	{
		return (point.x > node.centre.x) + 2 * (point.y > node.centre.y) + 4 * (point.z > node.centre.z);
	}
	static Vec3 CentreOf(const Node &node, int part)
	{
		return node.centre + Vec3(part & 1 ? 1 : -1, part & 2 ? 1 : -1, part & 4 ? 1 : -1) * (node.size / 4);
	}

	// Returns the child node that holds these bounds as a whole, and creates it if it is missing. Returns null when no
	// child node can.
	Node *RoomBelow(Node &node, const Bounds &bounds)
	{
		const int part = PartOf(node, bounds.centre);
		const Node below(CentreOf(node, part), node.size / 2);
		if (below.size < mLeastSize || !Loose(below).Contains(bounds))
			return nullptr;
		if (!node.below[part])
			node.below[part] = std::make_unique<Node>(below.centre, below.size);
		return node.below[part].get();
	}

	void GrowTowards(Vec3 point)
	{
		const int away = PartOf(*mRoot, point);
		const Vec3 centre = mRoot->centre + (CentreOf(*mRoot, away) - mRoot->centre) * 2.f;
		auto larger = std::make_unique<Node>(centre, mRoot->size * 2);
		larger->below[7 - away] = std::move(mRoot);
		mRoot = std::move(larger);
	}

	static bool RemoveBelow(Node &node, const Thing &thing)
	{
		if (std::erase_if(node.entries, [&](const Entry &entry) { return entry.thing == thing; }))
			return true;
		return std::ranges::any_of(node.below, [&](auto &below) { return below && RemoveBelow(*below, thing); });
	}

	void Collect(const Node &node, const Bounds &area, std::vector<Thing> &found) const
	{
		if (!Loose(node).Touches(area))
			return;
		for (const Entry &entry : node.entries)
			if (entry.bounds.Touches(area))
				found.push_back(entry.thing);
		for (const auto &below : node.below)
			if (below)
				Collect(*below, area, found);
	}

	float mLeastSize;
	float mLooseness;
	std::unique_ptr<Node> mRoot;
	int mCount = 0;
};
