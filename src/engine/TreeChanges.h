#pragma once

#include <cstdint>

// Counts up whenever an object or a component comes or goes, and when an object is switched on or off or takes another
// place in the tree. Whoever caches a list of them has to make it anew then.
inline std::uint64_t treeChanges = 0;
