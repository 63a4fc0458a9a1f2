#pragma once

// What a new player sees first: a short flight over the land.
struct FenroGameOpenScript {
	static void Open();
};
