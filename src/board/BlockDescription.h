#pragma once

#include "engine/Math.h"
#include "garden/rules/Cell.h"

#include <optional>
#include <string>

class Object;

// What the board says when it is tapped.

// A block says what it is for, or only what it is when a tap does nothing with it; one in the fog, how to get at it.
void DescribeBlock(Object &block);
// Closed land says what it asks for, sick land that it needs healing, bare land in the fog for how much it is sold.
// A sign speaks for its own land wherever it stands; for that it matters where exactly the finger is.
void DescribeLand(Cell cell, std::optional<Vec3> finger = {});

// A description as the table "Element" has it: a kind and its numbers, such as "0#20112". It is a short notice or the
// window that explains the element.
void ShowClickDes(const std::string &text, int blockId);
