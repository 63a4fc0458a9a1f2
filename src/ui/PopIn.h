#pragma once

class Object;

// Makes a cell of a window pop up: it grows from nothing after `delay` seconds.
void PopIn(Object &cell, float delay);
