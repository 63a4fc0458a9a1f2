#pragma once

// Elements that the player has found, and whose award he has not taken yet: the red marks of the book.
namespace newElements {
bool Has();            // of the map that is open
bool Has(bool isHome); // of the home map, or of the others
void Remove(int element);
}
