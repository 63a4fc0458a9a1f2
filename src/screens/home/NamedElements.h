#pragma once

#include "engine/Ref.h"

#include <string_view>
#include <vector>

class UITextureInfo;

// Rows of the tables name elements for the pictures of a window, as "7#601#1#7#602#1" (see AwardList).
namespace namedElements {
std::vector<int> Read(std::string_view elements);
// Shows the first element in one picture, which is hidden when there is none.
void Show(const Ref<UITextureInfo> &picture, std::string_view elements);
// Shows one element in each picture, and hides the pictures that are left over.
void Show(const std::vector<Ref<UITextureInfo>> &pictures, std::string_view elements);
// Closes all windows and shows the best element of the same chain on the board, or tells the player that he has none.
void FindOnBoard(int element);
}
