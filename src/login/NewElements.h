#pragma once

// Elements that the player has found, and whose rewards he has not taken yet. The garden book marks them in red.
namespace newElements {
bool Has();            // whether there are any on the open map
bool Has(bool isHome); // whether there are any on the home map, or on the others
void Remove(int element);
}
