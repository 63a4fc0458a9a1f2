#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>

// Layers group objects, so that cameras and touches can be limited to some of them. They are known by name; a new name
// makes a new layer, 32 at most.
using Layer = int;
using LayerMask = std::uint32_t;

Layer LayerOf(std::string_view name);
LayerMask MaskOf(std::initializer_list<std::string_view> names);
constexpr LayerMask AllLayers = ~0u;
