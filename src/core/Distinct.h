#pragma once

#include <cstddef>

// For the tables of the program, while it is built: no two rows are alike. A row that was copied, and in which
// something was not changed, would take the place of the other one.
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
