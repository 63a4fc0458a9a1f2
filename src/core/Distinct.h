#pragma once

#include <cstddef>

// Checks at compile time that no two rows of a table in the code are alike. Else a row that was copied, and not changed
// everywhere, would hide the other one.
//
//     static_assert(AreDistinct(rows, [](const Row &one, const Row &other) { return one.id == other.id; }));
template <class Row, std::size_t Count, class AreAlike>
constexpr bool AreDistinct(const Row (&rows)[Count], AreAlike areAlike)
{
	for (std::size_t one = 0; one < Count; one++)
		for (std::size_t other = 0; other < one; other++)
			if (areAlike(rows[one], rows[other]))
				return false;
	return true;
}
