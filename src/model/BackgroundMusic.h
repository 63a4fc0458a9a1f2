#pragma once

// Plays one of the pieces for the maps, chosen at random, over and over.
void PlayRandomBGM();
