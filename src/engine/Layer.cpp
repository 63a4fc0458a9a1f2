#include "engine/Layer.h"

#include <stdexcept>
#include <string>
#include <vector>

namespace {
std::vector<std::string> &Names()
{
	static std::vector<std::string> names{"Default"};
	return names;
}
}

Layer LayerOf(std::string_view name)
{
	std::vector<std::string> &names = Names();
	for (std::size_t i = 0; i < names.size(); i++)
		if (names[i] == name)
			return i;
	if (names.size() == 32)
		throw std::length_error("there are 32 layers already, no room for " + std::string(name));
	names.emplace_back(name);
	return names.size() - 1;
}

LayerMask MaskOf(std::initializer_list<std::string_view> names)
{
	LayerMask mask = 0;
	for (std::string_view name : names)
		mask |= 1u << LayerOf(name);
	return mask;
}
