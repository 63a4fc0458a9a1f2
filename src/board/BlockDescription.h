#pragma once

#include "engine/Math.h"
#include "garden/rules/Cell.h"

#include <functional>
#include <optional>
#include <string>

class Object;

// What the game tells the player when he taps the board.

// Tells what a block is for, or only its name and description if a tap does nothing with it. For a block in the fog,
// tells how to lift the fog.
void DescribeBlock(Object &block);
// Tells what closed land asks for, that sick land needs healing, or the price of bare land in the fog. A tap on an
// area's sign is about that area, even where the sign covers another one; `finger` is the exact place of the tap.
void DescribeLand(Cell cell, std::optional<Vec3> finger = {});
// Hides the notice that DescribeBlock or DescribeLand has opened, unless another notice has replaced it.
void HideDescription();
// Does what a tap does, and then hides the notice of the tap before. A notice that the tap itself has opened stands in
// its place already: if one went and another came with each tap, quick taps would make their dark band flash.
void DescribeAnew(const std::function<void()> &tap);

// Shows the description of an element or area. `text` is the column mOnClickDes of the table "Element": a kind and its
// numbers, such as "0#20112". The kind says whether a short notice or a window opens.
void ShowClickDes(const std::string &text, int blockId);
