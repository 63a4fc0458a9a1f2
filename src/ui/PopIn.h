#pragma once

class Object;

// Makes cells of a window appear one by one: each grows from nothing after `delay` seconds.
void PopIn(Object &cell, float delay);
