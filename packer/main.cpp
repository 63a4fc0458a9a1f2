#include "packer/Packer.h"
#include "packer/Preview.h"

#include <iostream>
#include <vector>

namespace {
constexpr const char *Help =
	"fenro-pack SOURCE_DIR OUTPUT_DIR               make the game's data\n"
	"fenro-pack --open SOURCE_DIR OUTPUT_DIR WORD   the same, and say what templates leave open\n"
	"fenro-pack --sheet FILE.png SOURCE_DIR [WORD]  look at pictures\n"
	"fenro-pack --map FILE.png SOURCE_DIR MAP       look at a map\n"
	"fenro-pack --sounds DIR SOURCE_DIR [WORD]      listen to sounds and music\n";

// Does what the arguments say. Returns false when the program cannot be called like this.
bool Run(const std::vector<std::string> &words)
{
	const std::size_t count = words.size();
	const std::string last = count == 4 ? words[3] : "";
	if (count == 2 && !words[0].starts_with("--"))
		packer::Pack(words[0], words[1]);
	else if (count == 4 && words[0] == "--open")
		packer::Pack(words[1], words[2], last);
	else if (count == 4 && words[0] == "--map")
		packer::WriteMapSheet(words[2], last, words[1]);
	else if ((count == 3 || count == 4) && words[0] == "--sheet")
		for (const std::string &name : packer::WritePictureSheet(words[2], last, words[1]))
			std::cout << "cut off at an edge: " << name << '\n';
	else if ((count == 3 || count == 4) && words[0] == "--sounds")
		packer::WriteSounds(words[2], last, words[1]);
	else
		return false;
	return true;
}
}

int main(int count, char **words)
{
	try {
		if (Run({words + 1, words + count}))
			return 0;
	} catch (const std::exception &error) {
		std::cerr << error.what() << '\n';
		return 1;
	}
	const bool isAsked = count == 2 && std::string_view(words[1]) == "--help";
	(isAsked ? std::cout : std::cerr) << Help;
	return isAsked ? 0 : 2;
}
