#include "engine/ui/Grid.h"

#include "engine/Object.h"

#include <algorithm>

DESCRIBE(Grid, cell, columns, pivot, isSortedByName, LayOut)

void Grid::OnEnabled()
{
	LayOut();
}

void Grid::LayOut()
{
	std::vector<Object *> shown;
	for (int i = 0; i < GetObject().ChildCount(); i++) {
		Object &child = GetObject().Child(i);
		if (child.IsActive() && !child.IsMarked())
			shown.push_back(&child);
	}
	if (isSortedByName)
		std::ranges::stable_sort(shown, {}, &Object::Name);
	if (shown.empty())
		return;

	const int count = shown.size();
	const int across = columns > 0 ? std::min(columns, count) : count;
	const int rows = (count + across - 1) / across;
	const Vec2 topLeft(-pivot.x * across * cell.x, (1 - pivot.y) * rows * cell.y);
	for (int i = 0; i < count; i++) {
		const Vec2 middle = topLeft + Vec2(i % across + 0.5f, -(i / across) - 0.5f) * cell;
		shown[i]->SetLocalPosition({middle, shown[i]->LocalPosition().z});
	}
}
