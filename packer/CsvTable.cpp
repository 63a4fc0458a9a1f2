#include "packer/CsvTable.h"

#include <algorithm>
#include <charconv>
#include <sstream>

namespace packer {

namespace {
// A cell in quotes may go on in the next line; a quote in it is written twice.
bool ReadCells(std::istream &lines, std::vector<std::string> &cells, int &lineCount)
{
	std::string line;
	if (!std::getline(lines, line))
		return false;
	lineCount++;
	cells.assign(1, "");
	bool isQuoted = false;
	for (std::size_t i = 0;; i++) {
		if (i == line.size()) {
			if (!isQuoted || !std::getline(lines, line))
				return true;
			lineCount++;
			cells.back() += '\n';
			i = -1;
		} else if (isQuoted) {
			if (line[i] != '"')
				cells.back() += line[i];
			else if (i + 1 < line.size() && line[i + 1] == '"')
				cells.back() += line[i++];
			else
				isQuoted = false;
		} else if (line[i] == '"') {
			isQuoted = true;
		} else if (line[i] == ',') {
			cells.emplace_back();
		} else if (line[i] != '\r') {
			cells.back() += line[i];
		}
	}
}
}

CsvTable::CsvTable(const std::filesystem::path &file)
{
	std::istringstream lines(ReadFile(file));
	std::vector<std::string> cells;
	int next = 1;
	for (int first = next; ReadCells(lines, cells, next); first = next) {
		bool isEmpty = cells.size() == 1 && cells[0].empty();
		if (isEmpty || cells[0].starts_with("#"))
			continue;
		std::string place = file.string() + ":" + std::to_string(first);
		if (mColumns.empty()) {
			mColumns = cells;
			continue;
		}
		if (cells.size() != mColumns.size())
			throw SourceError(place, "the row has " + std::to_string(cells.size()) + " cells, but there are " +
										 std::to_string(mColumns.size()) + " columns");
		mRows.push_back({place, cells});
	}
	if (mColumns.empty())
		throw SourceError(file.string(), "the names of the columns are missing");
}

const std::string &CsvTable::Cell(const Row &row, std::string_view column) const
{
	static const std::string none;
	auto place = std::find(mColumns.begin(), mColumns.end(), column);
	return place == mColumns.end() ? none : row.cells[place - mColumns.begin()];
}

int CsvTable::Number(const Row &row, std::string_view column) const
{
	const std::string &cell = Cell(row, column);
	int number = 0;
	auto [end, error] = std::from_chars(cell.data(), cell.data() + cell.size(), number);
	return error == std::errc() && end == cell.data() + cell.size() ? number : 0;
}

}
