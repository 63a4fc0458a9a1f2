#pragma once

// Plays one of the pieces for the maps, drawn by chance, over and over.
void PlayRandomBGM();
