#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

class Object;

// Finds children by name in the same time however many there are. Children of one name are linked in their order, so
// that the second is found as soon as the first has gone.
class ChildIndex {
public:
	void Add(Object &child);
	void Remove(Object &child);
	Object *Find(std::string_view name) const;

private:
	struct Hash {
		using is_transparent = void;
		std::size_t operator()(std::string_view name) const { return std::hash<std::string_view>()(name); }
	};
	struct OfName {
		Object *first = nullptr;
		Object *last = nullptr;
	};
	std::unordered_map<std::string, OfName, Hash, std::equal_to<>> mNames;
};
