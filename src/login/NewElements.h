#pragma once

// Elements that the player has found, and whose rewards he has not taken yet. The garden book marks them in red.
namespace newElements {
bool Has();            // whether there are any in the book of the open map
bool Has(bool isHome); // whether there are any in the book of the home map, or in the island's
void Remove(int element);
}
