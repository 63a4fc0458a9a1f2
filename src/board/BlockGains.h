#pragma once

class Object;

// Experience and gold that the player gets from a block. They fly up from where it stands.

// When it has been made, collected or eaten.
void AddExpOrGold(const Object &block);
// When it has vanished by itself.
void BlockDisappearGainExp(const Object &block);
