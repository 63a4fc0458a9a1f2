#pragma once

// Loads the game's tables at the start, and leads back to the start.
struct GameRes {
	// Loads the tables of all factories from the open bundles. The logo scene calls it each time that the player comes
	// through.
	static void Init();
	// Back to the logo scene. The connection ends; what is loaded stays.
	static void ReturnBoot();
};
