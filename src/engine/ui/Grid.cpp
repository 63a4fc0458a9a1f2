#include "engine/ui/Grid.h"

#include "engine/Object.h"

#include <algorithm>

DESCRIBE(Grid, cell, columns, pivot, isSortedByName, keepsPlaces, LayOut)

void Grid::SetEnabled(bool isEnabled)
{
	Component::SetEnabled(isEnabled);
	if (isEnabled)
		LayOut();
}

void Grid::LayOut()
{
	std::vector<Object *> shown;
	for (int i = 0; i < GetObject().ChildCount(); i++) {
		Object &child = GetObject().Child(i);
		if ((child.IsActive() || keepsPlaces) && !child.IsMarked())
			shown.push_back(&child);
	}
	if (isSortedByName)
		std::ranges::stable_sort(shown, {}, &Object::Name);

	const int count = shown.size();
	const int across = columns > 0 ? std::min(columns, count) : count;
	const int rows = across > 0 ? (count + across - 1) / across : 0;
	const Vec2 first = Vec2(-pivot.x * (across - 1), (1 - pivot.y) * (rows - 1)) * cell;
	for (int i = 0; i < count; i++) {
		const Vec2 place = first + Vec2(i % across, -(i / across)) * cell;
		shown[i]->SetLocalPosition({place, shown[i]->LocalPosition().z});
	}
}
