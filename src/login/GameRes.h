#pragma once

// Loads the game's tables at the start, and returns to the logo scene.
struct GameRes {
	// Loads the tables of all factories from the open bundles. The logo scene calls this whenever all bundles are open.
	static void Init();
	// Closes the connection, and returns to the logo scene. Loaded tables and bundles stay.
	static void ReturnBoot();
};
