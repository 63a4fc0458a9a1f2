#pragma once

#include <functional>
#include <string>

// The command-line options of the program.
struct ProgramOptions {
	bool isHeadless = false; // no window; drawing goes into a picture
	bool isFast = false;     // do not wait for real time
	int frames = 0;          // stop after this many; 0: when the player quits
	std::string screenshot;  // where to save the last frame
	std::string data;        // the folder with the packed game data; empty: beside the program
	std::string scene;       // a scene to show in place of the game
	bool isLobby = false;    // the older game's windows in place of the board

	enum class Reading { Play, Done, Wrong };
	// Reads the command line. Prints the help or the version itself, and one line when an option is wrong.
	Reading Read(int argc, char **argv);
};

// Opens the window, starts the game, and runs frames until it ends. The result is the program's exit code. `start`
// returns false when the game cannot be played, and has said why.
int RunProgram(const ProgramOptions &options, const std::function<bool()> &start);

// Sets how many frames the game plays in a second. It is 30 until this is called.
void SetFrameRate(int framesPerSecond);
