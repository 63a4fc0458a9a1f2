#include "packer/ContactSheet.h"
#include "packer/Packer.h"

#include <iostream>

int main(int count, char **arguments)
{
	try {
		std::string first = count > 1 ? arguments[1] : "";
		if (first == "--sheet" && (count == 4 || count == 5)) {
			packer::WriteContactSheet(arguments[3], count == 5 ? arguments[4] : "", arguments[2]);
			return 0;
		}
		if (first == "--map" && count == 5) {
			packer::WriteMapSheet(arguments[3], arguments[4], arguments[2]);
			return 0;
		}
		if (count == 3 && !first.starts_with("--")) {
			packer::Pack(arguments[1], arguments[2]);
			return 0;
		}
	} catch (const std::exception &error) {
		std::cerr << error.what() << '\n';
		return 1;
	}
	bool isAsked = count == 2 && std::string_view(arguments[1]) == "--help";
	(isAsked ? std::cout : std::cerr) << "fenro-pack SOURCE_DIR OUTPUT_DIR\n"
										 "fenro-pack --sheet PICTURE.png SOURCE_DIR [WORD]\n"
										 "fenro-pack --map PICTURE.png SOURCE_DIR MAP\n";
	return isAsked ? 0 : 2;
}
