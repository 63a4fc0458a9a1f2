#pragma once

// Lets scenes and templates find by name what they are made of: pictures, sprites, sounds and other templates. The
// program calls it once at its start, before the first scene.
void ConnectGameData();

// Begins to unpack the pictures that every screen needs, so that they are ready when the logo has been shown.
void PrepareSprites();
