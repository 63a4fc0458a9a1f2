#pragma once

#include "engine/FieldText.h"
#include "engine/Record.h"

#include <limits>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

// The place of a table's file.
enum class TableSource {
	Bundle,  // "bin"
	BuiltIn, // below "CsvBin/" in the built-in resources, readable before any bundle is open
};

// Returns the bytes of a table's file; null when there is no such file.
const std::string *FindTableFile(std::string_view name, TableSource source);
void LogBadTable(std::string_view name, const char *what);

// The part of a table that does not depend on the type of its rows.
class AnyConfigTable {
protected:
	// Reads a table. Returns false when the file is missing or damaged.
	static bool Read(const RecordInfo &info, void *table, TableSource source, std::string_view name);
	// Indexes the rows by key, and removes some: of rows with the same key, only the last one stays, in the place of
	// the first; rows with a key below `lowest` are dropped. Returns how many rows are left.
	std::size_t Order(AnyRecordRef *rows, std::size_t count, int (*keyOf)(void *row), int lowest);
	// Returns the index of the row with this key; -1 when there is none.
	int PlaceOf(int key) const;

private:
	std::unordered_map<int, int> mPlaces;
};

// One table of the game's data, whose rows are found by a key: the column mID, unless the declaration names others:
//
//     ConfigTable<QVGame::Sound> mSoundItemDic;
//     ConfigTable<QVGame::Store, &QVGame::StoreItem::mOrderID> mStoreItemDic;
//
// Of rows with the same key the last one counts, in the place of the first. Rows are shared by all who hold them, and
// do not change when the table is loaded again.
template <class Table, auto... Key>
class ConfigTable : AnyConfigTable {
public:
	using Row = typename decltype(Table::mSzDataList)::value_type;

	// Loads the table; this may be repeated. Returns false when the file is missing or damaged; the old rows then stay.
	bool Load(TableSource source = TableSource::Bundle, std::string_view name = ClassName<Table>());

	// Returns the row with this key; null when there is none.
	const Row &Find(int key) const;
	// Returns the first row, in the order of the file, that passes the test; null when none does.
	template <class Test>
	const Row &FindFirst(Test test) const
	{
		for (const Row &row : mRows)
			if (test(*row))
				return row;
		return None();
	}
	template <class Test>
	std::vector<Row> FindAll(Test test) const
	{
		std::vector<Row> rows;
		for (const Row &row : mRows)
			if (test(*row))
				rows.push_back(row);
		return rows;
	}
	static const Row &None()
	{
		static const Row none;
		return none;
	}
	// Returns all rows in the order of the file.
	const std::vector<Row> &Rows() const { return mRows; }

private:
	static int KeyOf(void *row);

	std::vector<Row> mRows;
};

// Loads several tables, each from the file of its own name in the bundle.
template <class... Tables>
void LoadTables(Tables &...tables)
{
	(tables.Load(), ...);
}

template <class Table, auto... Key>
bool ConfigTable<Table, Key...>::Load(TableSource source, std::string_view name)
{
	Table table;
	if (!Read(Table::Info(), &table, source, name))
		return false;
	auto &rows = table.mSzDataList;
	static_assert(sizeof(Row) == sizeof(AnyRecordRef));
	constexpr int lowest = sizeof...(Key) > 1 ? 1 : std::numeric_limits<int>::min();
	rows.erase(rows.begin() + Order(rows.data(), rows.size(), &KeyOf, lowest), rows.end());
	mRows = std::move(rows);
	return true;
}

template <class Table, auto... Key>
int ConfigTable<Table, Key...>::KeyOf(void *record)
{
	const auto &row = *static_cast<decltype(Row().Get())>(record);
	if constexpr (sizeof...(Key) == 0) {
		return row.mID;
	} else {
		// A key of several columns has one byte for each, the first column in the lowest byte.
		int key = 0, shift = 0;
		((key |= int(unsigned(row.*Key) << shift), shift += 8), ...);
		return key;
	}
}

template <class Table, auto... Key>
auto ConfigTable<Table, Key...>::Find(int key) const -> const Row &
{
	const int place = PlaceOf(key);
	return place < 0 ? None() : mRows[place];
}
