#pragma once

#include "engine/FieldText.h"
#include "engine/Record.h"

#include <limits>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

// Where the file of a table lies.
enum class TableSource {
	Bundle,  // "bin"
	BuiltIn, // below "CsvBin/" in the resources, readable before any bundle is open
};

// The bytes of a table; null when there is no such file.
const std::string *FindTableFile(std::string_view name, TableSource source);
void LogBadTable(std::string_view name, const char *what);

// The part of a table that does not depend on the type of its rows.
class AnyConfigTable {
protected:
	// False when the file is missing or damaged.
	static bool Read(const RecordInfo &info, void *table, TableSource source, std::string_view name);
	// Notes the place of the row of each key. Of rows with the same key the last one stays, in the place of the first;
	// rows with a key below `lowest` are dropped. Returns how many rows are left.
	std::size_t Order(AnyRecordRef *rows, std::size_t count, int (*keyOf)(void *row), int lowest);
	// -1 when there is no such row.
	int PlaceOf(int key) const;

private:
	std::unordered_map<int, int> mPlaces;
};

// One table of the game's data, found by number. Whoever owns it says which table, and by which column where that is
// not mID:
//
//     ConfigTable<QVGame::Sound> mSoundItemDic;
//     ConfigTable<QVGame::Store, &QVGame::StoreItem::mOrderID> mStoreItemDic;
//
// Of rows with the same number the last one counts, in the place of the first. Rows are shared by all who hold them;
// they stay as they are when the table is loaded again.
template <class Table, auto... Key>
class ConfigTable : AnyConfigTable {
public:
	using Row = typename decltype(Table::mSzDataList)::value_type;

	// False when the file is missing or damaged; the rows then stay what they were. It may be loaded again and again.
	bool Load(TableSource source = TableSource::Bundle, std::string_view name = ClassName<Table>());

	// None when there is no such row.
	const Row &Find(int key) const;
	// The first row, in the order of the file, that passes the test; or none.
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
	// In the order of the file.
	const std::vector<Row> &Rows() const { return mRows; }

private:
	static int KeyOf(void *row);

	std::vector<Row> mRows;
};

// All tables of an owner, each from the bundle under its own name.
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
		// Of several columns each has a byte of its own, the first one the lowest.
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
