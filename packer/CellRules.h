#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>

namespace packer {

// The ids and names that cells of the tables may refer to.
struct KnownNames {
	// By kind ("element", "item", "text", "shop", ...): the ids of the rows that there are.
	std::map<std::string, std::set<int>, std::less<>> ids;
	// By kind ("clip", "texture", "sprite", "product"): the names of the assets, and of the products for real money.
	std::map<std::string, std::set<std::string>, std::less<>> names;
};

// Checks a cell against the form in which it must be written. A form reads like the text that it describes:
//
//     "element#number"            an element's id and a number
//     "element#..."               any number of elements, joined by "#"
//     "elements#number|..."       elements joined by ",", then their weight; any number of such groups
//     "number#award"              a number, and award triples to the end
//     "text or element#..."       a text's id, or any number of elements
//
// Empty cells are always right. Throws std::invalid_argument with what is wrong.
void CheckCell(std::string_view form, std::string_view text, const KnownNames &known);

// The form of a column, or "" for a plain text or number.
std::string_view FormOf(std::string_view table, std::string_view column);

// The column with the ids of a table's rows, and the kind by which cells of other tables name these rows.
struct KeyRule {
	std::string_view table;
	std::string_view column;
	std::string_view kind;
};
KeyRule KeyOf(std::string_view table);

}
