#pragma once

#include "packer/CellRules.h"
#include "packer/CsvTable.h"

namespace packer {

// All configuration tables: tables/<Table>.csv, the texts of each language in texts/<language>.csv, and the tables that
// have no rows yet in tables/empty.txt.
class Tables {
public:
	Tables(const std::filesystem::path &tables, const std::filesystem::path &texts);

	// Refuses what would break a reader in the game: cells of another form, ids of rows that do not exist, rows that
	// stand in a wrong order. `known` has the names of all pictures and sounds.
	void Check(KnownNames known) const;
	// Fills in what follows from other tables: which elements the player may not throw away without being asked.
	void Complete();

	bool Has(const std::string &table, int id) const;
	const std::map<std::string, CsvTable> &All() const { return mTables; }
	const std::map<std::string, CsvTable> &Languages() const { return mLanguages; }

private:
	void CollectIds(KnownNames &known) const;
	void CheckCells(const KnownNames &known) const;
	void CheckElementIds() const;
	void CheckElementRows() const;
	void CheckTasks() const;
	void CheckOrder() const;
	void CheckGlobals(const KnownNames &known) const;
	void CheckLanguages() const;
	const CsvTable &Find(const std::string &name) const;

	std::filesystem::path mFolder;
	std::map<std::string, CsvTable> mTables;
	std::map<std::string, CsvTable> mLanguages;
};

}
