#pragma once

#include "engine/Math.h"
#include "garden/rules/Cell.h"

#include <optional>
#include <string>

class Object;

// What the board says when it is tapped.

// Says what a block is for, or only what it is if a tap does nothing with it; for one in the fog, how to get at it.
void DescribeBlock(Object &block);
// Says what closed land asks for, that sick land needs healing, and the price of bare land in the fog. A tap on an
// area's sign is about that area, even where the sign stands over another one; `finger` is the exact place of the tap.
void DescribeLand(Cell cell, std::optional<Vec3> finger = {});
// Hides the notice that one of these has opened, unless another notice has replaced it.
void HideDescription();

// Shows a description from the table "Element", a kind and its numbers such as "0#20112": as a short notice, or as the
// window that explains the element.
void ShowClickDes(const std::string &text, int blockId);
