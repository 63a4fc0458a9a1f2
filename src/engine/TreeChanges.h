#pragma once

#include <cstdint>

// Counts up whenever an object or a component comes, goes, is switched on or off, or takes another place in the tree.
// Whoever keeps a list of them makes it anew then.
inline std::uint64_t treeChanges = 0;
