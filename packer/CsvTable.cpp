#include "packer/CsvTable.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <set>
#include <sstream>

namespace packer {

namespace {
// Reads the cells of the next row. Returns false when there is none. A cell in quotes may go on in the next line; a
// quote in it is written twice.
bool ReadCells(std::istream &lines, std::vector<std::string> &cells, int &lineCount, const std::string &place)
{
	std::string line;
	if (!std::getline(lines, line))
		return false;
	lineCount++;
	cells.assign(1, "");
	bool isQuoted = false;
	for (std::size_t i = 0;; i++) {
		if (i == line.size()) {
			if (!isQuoted)
				return true;
			if (!std::getline(lines, line))
				throw SourceError(place, "a quote is not closed");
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
	auto placeOf = [&file](int line) { return file.string() + ":" + std::to_string(line); };
	int next = 1;
	for (std::string place = placeOf(next); ReadCells(lines, cells, next, place); place = placeOf(next)) {
		bool isEmpty = cells.size() == 1 && cells[0].empty();
		if (isEmpty || cells[0].starts_with("#"))
			continue;
		if (mColumns.empty()) {
			if (!cells[0].empty() && std::isdigit(static_cast<unsigned char>(cells[0][0])))
				throw SourceError(place, "the names of the columns are missing; this is a row already");
			mColumns = cells;
			mColumnPlaces.assign(cells.size(), place);
			continue;
		}
		if (cells.size() > mColumns.size())
			throw SourceError(place, "the row has " + std::to_string(cells.size()) + " cells, but there are " +
										 std::to_string(mColumns.size()) +
										 " columns; a cell with a comma stands in quotes");
		cells.resize(mColumns.size());
		mRows.push_back({place, cells});
	}
	if (mColumns.empty())
		throw SourceError(file.string(), "the names of the columns are missing");
}

void CsvTable::AddMissing(const CsvTable &other, std::string_view key)
{
	std::set<std::string> known;
	for (const Row &row : mRows)
		known.insert(Cell(row, key));
	for (const Row &row : other.mRows) {
		if (known.contains(other.Cell(row, key)))
			continue;
		Row added{row.place, {}, row.elsewhere};
		for (const std::string &column : mColumns)
			added.cells.push_back(other.Cell(row, column));
		mRows.push_back(added);
	}
}

void CsvTable::Add(const CsvTable &more, std::string_view key)
{
	std::vector<std::size_t> places; // for each column of the other table, its place in this one
	for (std::size_t i = 0; i < more.mColumns.size(); i++) {
		places.push_back(std::find(mColumns.begin(), mColumns.end(), more.mColumns[i]) - mColumns.begin());
		if (places.back() == mColumns.size()) {
			mColumns.push_back(more.mColumns[i]);
			mColumnPlaces.push_back(more.mColumnPlaces[i]);
		}
	}
	for (Row &row : mRows)
		row.cells.resize(mColumns.size());
	for (const Row &added : more.mRows) {
		auto row = std::find_if(mRows.begin(), mRows.end(),
			[&](const Row &known) { return !key.empty() && Cell(known, key) == more.Cell(added, key); });
		if (row == mRows.end())
			row = mRows.insert(row, {added.place, std::vector<std::string>(mColumns.size())});
		for (std::size_t i = 0; i < places.size(); i++) {
			std::string &cell = row->cells[places[i]];
			if (!cell.empty() && !added.cells[i].empty() && more.mColumns[i] != key)
				throw SourceError(
					added.place, more.mColumns[i] + " stands at " + PlaceOf(*row, more.mColumns[i]) + " already");
			if (!cell.empty() || added.cells[i].empty())
				continue;
			cell = added.cells[i];
			if (row->place != added.place)
				row->elsewhere[more.mColumns[i]] = added.place;
		}
	}
}

void CsvTable::Fill(const std::string &column, const std::function<std::string(const Row &)> &cell)
{
	const std::size_t place = std::ranges::find(mColumns, column) - mColumns.begin();
	if (place == mColumns.size()) {
		mColumns.push_back(column);
		mColumnPlaces.emplace_back();
	}
	for (Row &row : mRows) {
		row.cells.resize(mColumns.size());
		if (row.cells[place].empty())
			row.cells[place] = cell(row);
	}
}

const std::string &CsvTable::PlaceOf(const Row &row, std::string_view column)
{
	auto place = row.elsewhere.find(column);
	return place == row.elsewhere.end() ? row.place : place->second;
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
