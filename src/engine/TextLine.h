#pragma once

#include <string_view>
#include <vector>

// A line of a text file in which tabs say what belongs to what: templates, animation clips, behaviour trees.
struct TextLine {
	int number; // in the file, from 1
	int depth;  // tabs in front
	std::string_view text;
};

// All lines that say something; comments begin with "#".
std::vector<TextLine> SplitLines(std::string_view text);
