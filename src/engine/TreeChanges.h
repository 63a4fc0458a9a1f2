#pragma once

#include <cstdint>

// Rises whenever an object or a component is added or removed, and when an object is activated, deactivated or moved
// within the tree. Code that caches a list of objects or components has to rebuild it then.
inline std::uint64_t treeChanges = 0;
