#pragma once

#include "packer/Source.h"

#include <functional>
#include <map>

namespace packer {

// A table as people edit it: the names of the columns in the first line, then a row a line. Cells with commas stand in
// quotes. Lines that begin with "#" are comments. Empty cells hold the program's default, and at the end of a row they
// may be left out.
class CsvTable {
public:
	struct Row {
		std::string place; // file and line
		std::vector<std::string> cells;
		// By column, the places of those cells that another file fills.
		std::map<std::string, std::string, std::less<>> elsewhere = {};
	};

	CsvTable() = default;
	explicit CsvTable(const std::filesystem::path &file);

	const std::vector<std::string> &Columns() const { return mColumns; }
	const std::string &PlaceOfColumn(std::size_t index) const { return mColumnPlaces[index]; } // file and line
	const std::vector<Row> &Rows() const { return mRows; }
	// Adds the rows of the other table whose key this one lacks.
	void AddMissing(const CsvTable &other, std::string_view key);
	// Adds a further file of the same table: with new rows, or with more cells of existing ones.
	void Add(const CsvTable &more, std::string_view key);
	// Fills the empty cells of a column. Adds the column when the table has none of this name.
	void Fill(const std::string &column, const std::function<std::string(const Row &)> &cell);

	// File and line in which a cell is written.
	static const std::string &PlaceOf(const Row &row, std::string_view column);
	// Returns the text of a cell; empty when the table has no such column.
	const std::string &Cell(const Row &row, std::string_view column) const;
	// The cell as a whole number; 0 for anything else.
	int Number(const Row &row, std::string_view column) const;

private:
	std::vector<std::string> mColumns, mColumnPlaces;
	std::vector<Row> mRows;
};

}
