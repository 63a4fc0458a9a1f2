#pragma once

#include "engine/Ref.h"

#include <string_view>
#include <vector>

class UITextureInfo;

// Rows of the tables name elements for the pictures of a window, as "7#601#1#7#602#1" (see AwardList).
namespace namedElements {
std::vector<int> Read(std::string_view elements);
// The first one; a picture for which there is none is hidden.
void Show(const Ref<UITextureInfo> &picture, std::string_view elements);
// One after the other.
void Show(const std::vector<Ref<UITextureInfo>> &pictures, std::string_view elements);
// On the board: the best of the kind of this element. All windows make way; whoever has none of them is told so.
void FindOnBoard(int element);
}
