#pragma once

class Object;

// Makes a block on open ground do what the row of its element says. Called when a block appears there, and when the
// ground below one opens.
void StartBlockOperation(Object &block);
