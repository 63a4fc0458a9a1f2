#pragma once

class Object;

// Makes a counter, or its picture, swell for a moment when something has landed in it.
void Pulse(Object &object);
