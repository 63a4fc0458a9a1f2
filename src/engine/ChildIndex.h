#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

class Object;

// An index of an object's children by name, which finds one in constant time. Children of the same name are linked in
// their order, so that the next one is found at once when the first is removed.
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
