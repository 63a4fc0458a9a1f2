#pragma once

class Object;

// A counter, or its picture, swells for a moment because something has landed in it.
void Pulse(Object &object);
