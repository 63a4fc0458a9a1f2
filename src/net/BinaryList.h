#pragma once

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

// Lists of small structs as plain bytes: the number of structs, and then the fields of each, in little-endian order and
// without gaps. A struct names its fields in their order:
//
//     static auto Fields(auto &item) { return std::tie(item.entityHandle, item.bHit); }

namespace binary {
template <class Number>
void Take(std::string_view &bytes, Number &number)
{
	std::memcpy(&number, bytes.data(), sizeof number);
	bytes.remove_prefix(sizeof number);
}
inline void Take(std::string_view &bytes, bool &flag)
{
	flag = bytes[0] != 0;
	bytes.remove_prefix(1);
}

template <class... Numbers>
void Put(std::string &bytes, const Numbers &...numbers)
{
	(bytes.append(reinterpret_cast<const char *>(&numbers), sizeof numbers), ...);
}

template <class Item>
std::size_t SizeOf()
{
	const Item item{};
	return std::apply([](auto &...fields) { return (sizeof fields + ...); }, Item::Fields(item));
}
}

template <class Item>
std::string WriteList(const std::vector<Item> &list)
{
	std::string bytes;
	binary::Put(bytes, std::int32_t(list.size()));
	for (const Item &item : list)
		std::apply([&](auto &...fields) { binary::Put(bytes, fields...); }, Item::Fields(item));
	return bytes;
}

// Returns false, and leaves the list as it was, when the bytes are fewer than the list's length requires.
template <class Item>
bool ReadList(std::string_view bytes, std::vector<Item> &list)
{
	std::int32_t count = 0;
	if (bytes.size() < sizeof count)
		return false;
	binary::Take(bytes, count);
	if (count > std::int64_t(bytes.size() / binary::SizeOf<Item>()))
		return false;
	list.resize(std::max(count, 0));
	for (Item &item : list)
		std::apply([&](auto &...fields) { (binary::Take(bytes, fields), ...); }, Item::Fields(item));
	return true;
}
