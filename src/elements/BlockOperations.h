#pragma once

class Object;

// Makes a block on open ground do what the row of its element says. Called when a block appears there, and when the
// ground below one opens.
void StartBlockOperation(Object &block);
// It does nothing more, by itself or when it is tapped: it is on its way into a combine.
void StopBlockOperation(const Object &block);
