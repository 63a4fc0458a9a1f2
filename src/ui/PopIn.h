#pragma once

class Object;

// Cells of a window come one by one: each grows from nothing, so many seconds from now.
void PopIn(Object &cell, float delay);
