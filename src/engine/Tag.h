#pragma once

#include "engine/Component.h"

#include <string>
#include <string_view>
#include <vector>

// A word on an object by which others tell it apart: the kind of ground below a wheel, or what an editor has added.
class Tag : public Component {
public:
	std::string name;

	static void Set(Object &object, std::string_view name);
	// Returns the object's tag, or "" when it has none.
	static std::string_view Of(const Object &object);
	// Returns every active object with this tag, in the order of the scenes.
	static std::vector<Ref<Object>> FindAll(std::string_view name);

	DESCRIBED(Tag, Component)
};
