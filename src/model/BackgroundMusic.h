#pragma once

// One of the pieces for the maps, by chance, again and again.
void PlayRandomBGM();
