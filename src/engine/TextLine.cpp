#include "engine/TextLine.h"

#include "engine/FieldText.h"

#include <algorithm>

std::vector<TextLine> SplitLines(std::string_view text)
{
	std::vector<TextLine> lines;
	for (int number = 1; !text.empty(); number++) {
		std::size_t end = std::min(text.find('\n'), text.size());
		std::string_view line = text.substr(0, end);
		text.remove_prefix(std::min(end + 1, text.size()));
		int depth = std::min(line.find_first_not_of('\t'), line.size());
		std::string_view content = Trim(line);
		if (!content.empty() && content[0] != '#')
			lines.push_back({number, depth, content});
	}
	return lines;
}
