#pragma once

#include "engine/FieldText.h"
#include "engine/Record.h"

#include <string>
#include <unordered_map>
#include <vector>

// Where the file of a table lies.
enum class TableSource {
	Bundle,  // "bin"
	BuiltIn, // below "CsvBin/" in the resources, readable before any bundle is open
};

// The bytes of a table; null when there is no such file.
const std::string *FindTableFile(const std::string &name, TableSource source);
void LogBadTable(const std::string &name, const char *what);

// One table of the game's data, found by number. Whoever owns it says which table, and by which column where that is
// not mID:
//
//     ConfigTable<QVGame::Sound> mSoundItemDic;
//     ConfigTable<QVGame::Store, &QVGame::StoreItem::mOrderID> mStoreItemDic;
//
// Of rows with the same number the last one counts, in the place of the first. Rows are shared by all who hold them;
// they stay as they are when the table is loaded again.
template <class Table, auto... Key>
class ConfigTable {
public:
	using Row = typename decltype(Table::mSzDataList)::value_type;

	// False when the file is missing or damaged; the rows then stay what they were. It may be loaded again and again.
	bool Load(TableSource source = TableSource::Bundle, const std::string &name = std::string(ClassName<Table>()));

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
	void Add(const Row &row);

	std::vector<Row> mRows;
	std::unordered_map<int, int> mPlaces;
};

// All tables of an owner, each from the bundle under its own name.
template <class... Tables>
void LoadTables(Tables &...tables)
{
	(tables.Load(), ...);
}

template <class Table, auto... Key>
bool ConfigTable<Table, Key...>::Load(TableSource source, const std::string &name)
{
	const std::string *file = FindTableFile(name, source);
	if (!file)
		return false;
	Table table;
	try {
		table = Decode<Table>(*file);
	} catch (const std::exception &error) {
		LogBadTable(name, error.what());
		return false;
	}
	mRows.clear();
	mPlaces.clear();
	mRows.reserve(table.mSzDataList.size());
	mPlaces.reserve(table.mSzDataList.size());
	for (const Row &row : table.mSzDataList)
		Add(row);
	return true;
}

template <class Table, auto... Key>
void ConfigTable<Table, Key...>::Add(const Row &row)
{
	int key = 0;
	if constexpr (sizeof...(Key) == 0) {
		key = row->mID;
	} else {
		// Of several columns each has a byte of its own, the first one the lowest.
		int shift = 0;
		((key |= int(unsigned((*row).*Key) << shift), shift += 8), ...);
		if (sizeof...(Key) > 1 && key <= 0)
			return;
	}
	auto [place, isNew] = mPlaces.try_emplace(key, int(mRows.size()));
	if (isNew)
		mRows.push_back(row);
	else
		mRows[place->second] = row;
}

template <class Table, auto... Key>
auto ConfigTable<Table, Key...>::Find(int key) const -> const Row &
{
	auto place = mPlaces.find(key);
	return place == mPlaces.end() ? None() : mRows[place->second];
}
