#include "core/GameData.h"
#include "engine/Program.h"
#include "engine/World.h"

int main(int argc, char **argv)
{
	ProgramOptions options;
	switch (options.Read(argc, argv)) {
	case ProgramOptions::Reading::Done:
		return 0;
	case ProgramOptions::Reading::Wrong:
		return 2;
	case ProgramOptions::Reading::Play:
		break;
	}
	return RunProgram(options, [] {
		ConnectGameData();
		LoadScene("UILogo");
	});
}
