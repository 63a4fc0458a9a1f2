#pragma once

// Loads all tables of the game.
struct GameRes {
	// Has every owner of tables load them, from the open bundles, before it returns. The logo scene calls it, each time
	// that the player comes through.
	static void Init();
	// Back to the logo scene. The connection ends; what is loaded stays.
	static void ReturnBoot();
};
