#pragma once

#include <string_view>
#include <vector>

// A line of a text file in which tabs say what belongs to what: templates, animation clips, behaviour trees.
struct TextLine {
	int number; // its number in the file, from 1
	int depth;  // the number of tabs before the text
	std::string_view text;
};

// Returns all lines except empty ones and comments, which begin with "#".
std::vector<TextLine> SplitLines(std::string_view text);
