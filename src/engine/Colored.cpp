#include "engine/Colored.h"

#include "engine/Object.h"

Colored *Colored::On(const Object &object)
{
	for (const auto &component : object.Components())
		if (auto *colored = dynamic_cast<Colored *>(component.get()))
			return colored;
	return nullptr;
}
