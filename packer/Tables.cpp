#include "packer/Tables.h"

#include "config/AwardList.h"
#include "config/Currencies.h"
#include "packer/Prices.h"

#include <algorithm>
#include <set>
#include <sstream>

namespace packer {

namespace {
// Columns that the game reads in runs: rows with an equal value must stand together.
struct RunRule {
	const char *table;
	const char *column;
};
constexpr RunRule runs[] = {{"Element", "mTypeId"}, {"ElementProduce", "mElementProducer"}, {"PetRewards", "mPetID"}};

// Columns whose numbers are in ascending order, within rows that have the same value in the column `group`.
struct RisingRule {
	const char *table;
	const char *column;
	const char *group;
};
constexpr RisingRule risings[] = {{"ElementProduce", "mUnLockLevel", "mElementProducer"}, {"SignIn", "mDay", "mMonth"},
	{"TimeToDiamond", "mTime1", ""}};

// Lists of stages "threshold#award|...", with the thresholds in ascending order.
constexpr RunRule tracks[] = {{"ParkRewards", "mParkReward"}, {"ActivityTime", "mActivityReward"},
	{"ActivityTime", "mVIPActivityReward"}, {"ActivityTime", "mMapReward"}, {"ActivityTime", "mMapVIPReward"}};

// Numbers that tasks can count without an element: the player's level, healed land, a linked account.
constexpr const char *reportedByProgram[] = {"2001", "2079", "2080"};

constexpr int firstElement = 200;
constexpr int countedElements = 100000; // from here on an id holds a count in its lower digits

// Returns the placeholders, from "{0}" to "{9}", that occur in a text.
std::string Placeholders(const std::string &text)
{
	std::string found;
	for (char digit = '0'; digit <= '9'; digit++)
		if (const std::string placeholder = {'{', digit, '}'}; text.find(placeholder) != std::string::npos)
			found += placeholder;
	return found;
}

// Whether a tap can give this: the board counts it, or the server does, or it is a worker who becomes free.
bool IsGivenByTap(const Award &gain)
{
	constexpr int Counter = 1; // the type of awards that go to a counter
	constexpr int givers = Currency::ByTap | Currency::ByBubble | Currency::IsServers;
	const Currency *currency = Currency::Of(gain.id);
	return gain.type != Counter || gain.id == eP_Worker || (currency && (currency->traits & givers));
}

// All tables by name. "Element.gains.csv" is a further file of the table "Element".
std::map<std::string, CsvTable> ReadTables(const std::filesystem::path &folder)
{
	std::vector<std::filesystem::path> files = FilesIn(folder, ".csv");
	std::stable_partition(files.begin(), files.end(), [](const auto &file) { return !file.stem().has_extension(); });
	std::map<std::string, CsvTable> tables;
	for (const auto &file : files) {
		const std::string name = file.stem().stem().string();
		if (auto [place, isNew] = tables.emplace(name, CsvTable(file)); !isNew)
			place->second.Add(CsvTable(file), KeyOf(name).column);
	}
	return tables;
}
}

Tables::Tables(const std::filesystem::path &tables, const std::filesystem::path &texts)
	: mFolder(tables), mTables(ReadTables(tables)), mLanguages(ReadTables(texts))
{
	// Texts without a translation are shown in English.
	if (auto english = mLanguages.find("en"); english != mLanguages.end())
		for (auto &[name, texts] : mLanguages)
			texts.AddMissing(english->second, "mID");
	for (Line &line : ReadLines(tables / "empty.txt"))
		while (!line.IsDone()) {
			std::string name = line.Word();
			if (!mTables.emplace(name, CsvTable()).second)
				line.Fail("the table " + name + " has rows by now");
		}
}

const CsvTable &Tables::Find(const std::string &name) const
{
	auto place = mTables.find(name);
	if (place == mTables.end())
		throw SourceError((mFolder / (name + ".csv")).string(), "is missing");
	return place->second;
}

bool Tables::Has(const std::string &name, int id) const
{
	const CsvTable &table = Find(name);
	return std::any_of(table.Rows().begin(), table.Rows().end(),
		[&](const CsvTable::Row &row) { return table.Number(row, KeyOf(name).column) == id; });
}

void Tables::Check(KnownNames known) const
{
	CheckLanguages();
	CollectIds(known);
	CheckElementIds();
	CheckCells(known);
	CheckElementRows();
	CheckTasks();
	CheckOrder();
	CheckGlobals(known);
	Prices(Find("Item"), Find("Shop")).Check(Find("DiamondToGold"));
}

void Tables::Complete()
{
	const Prices prices(Find("Item"), Find("Shop"));
	CsvTable &elements = mTables.at("Element");
	elements.Fill("mBlockCostTip", [&](const CsvTable::Row &row) { return prices.IsDear(elements, row) ? "1" : ""; });
}

void Tables::CollectIds(KnownNames &known) const
{
	for (const auto &[name, table] : mTables) {
		KeyRule key = KeyOf(name);
		std::set<int> ids;
		for (const auto &row : table.Rows()) {
			if (!key.column.empty() && !ids.insert(table.Number(row, key.column)).second)
				throw SourceError(row.place, name + " has a row " + table.Cell(row, key.column) + " already");
		}
		if (!key.kind.empty())
			known.ids[std::string(key.kind)] = std::move(ids);
	}
	// Rows of several files are joined by mOrderID, so two could have the same product: one would hide the other.
	const CsvTable &products = Find("Store");
	for (const auto &row : products.Rows())
		if (!known.names["product"].insert(products.Cell(row, "mID")).second)
			throw SourceError(row.place, "another row has the product " + products.Cell(row, "mID"));
	const CsvTable &texts = mLanguages.at("en");
	for (const auto &row : texts.Rows())
		known.ids["text"].insert(texts.Number(row, "mID"));
}

void Tables::CheckCells(const KnownNames &known) const
{
	for (const auto &[name, table] : mTables) {
		for (const std::string &column : table.Columns()) {
			std::string_view form = FormOf(name, column);
			for (const auto &row : table.Rows()) {
				try {
					CheckCell(form, table.Cell(row, column), known);
				} catch (const std::invalid_argument &error) {
					throw SourceError(CsvTable::PlaceOf(row, column), column + ": " + error.what());
				}
			}
		}
	}
}

void Tables::CheckElementIds() const
{
	const CsvTable &elements = Find("Element");
	std::map<int, std::string> found; // where the game remembers that an element has been found
	for (const auto &row : elements.Rows()) {
		int id = elements.Number(row, "mBlockID");
		if (id < 2)
			throw SourceError(row.place, "an element cannot have the id " + elements.Cell(row, "mBlockID"));
		if (id == countedElements || (id > countedElements && id % countedElements != 0))
			throw SourceError(row.place, "an id above 100000 is 200000, 300000 and so on; the rest of it is a count");
		if (id < firstElement && !elements.Cell(row, "mNextId").empty())
			throw SourceError(row.place, "ids below 200 are areas and land, not elements");
		auto [other, isNew] = found.emplace(id > countedElements ? id / countedElements : id, row.place);
		if (!isNew)
			throw SourceError(row.place, "would count as found together with the element of " + other->second);
	}
}

// Refuses rows whose columns contradict each other.
void Tables::CheckElementRows() const
{
	const CsvTable &elements = Find("Element");
	std::map<std::string, const CsvTable::Row *> byId;
	for (const auto &row : elements.Rows())
		byId[elements.Cell(row, "mBlockID")] = &row;
	for (const auto &row : elements.Rows()) {
		if (elements.Number(row, "mFlyToTargetOnClick") > 0 && elements.Number(row, "mElementAfterClick") != 0)
			throw SourceError(row.place, "with mElementAfterClick the element is gone before its flight lands");
		if (elements.Number(row, "mChangeOnClickInstantly") > 0 && !elements.Cell(row, "mClickEffect").empty())
			throw SourceError(row.place, "with mChangeOnClickInstantly the mClickEffect is lost");
		for (const Award &gain : ReadAwardList(elements.Cell(row, "mClickEffect")))
			if (!IsGivenByTap(gain))
				throw SourceError(row.place, "no tap gives the counter " + std::to_string(gain.id));
		if (elements.Number(row, "mElementClickGetInterval") > 0 && elements.Number(row, "mElementAfterClick") == 0)
			throw SourceError(
				row.place, "gives something once and never again; mElementAfterClick says what comes next");
		const std::string &rest = elements.Cell(row, "mElementLeftTime");
		const auto awake = byId.find(rest.substr(rest.find('#') + 1));
		const bool isResting = awake != byId.end() &&
							   elements.Cell(*awake->second, "mElementAfterClick") == elements.Cell(row, "mBlockID");
		const bool canBeEnded = !elements.Cell(row, "mElementShowLeftTime").empty();
		// On some days gold ends a rest, and then costs less than what a tap gives each time.
		if (isResting && canBeEnded && elements.Number(*awake->second, "mElementClickGetInterval") > 0)
			throw SourceError(row.place, "whoever pays for the end of this rest gets the gifts of " + awake->first +
											 " without end; leave mElementShowLeftTime empty");
		if (isResting && !canBeEnded && elements.Number(*awake->second, "mGainExp") > 0 &&
			elements.Cell(row, "mPreBlockId") != awake->first)
			throw SourceError(row.place, "only wakes up, and would bring the experience of " + awake->first +
											 " each time; mPreBlockId says what it was");
		for (const char *column : {"mNextAdd", "mBuiltAdd"}) {
			const std::string &bonus = elements.Cell(row, column);
			auto place = byId.find(bonus.substr(0, bonus.find('#')));
			if (!bonus.empty() && place != byId.end() && elements.Cell(*place->second, column).empty())
				throw SourceError(
					row.place, std::string(column) + ": the bonus element needs a price in its own " + column);
		}
	}
	const CsvTable &orders = Find("ElementProduce");
	for (const auto &row : orders.Rows()) {
		auto finish = byId.find(orders.Cell(row, "mFinishElement"));
		if (finish != byId.end() && elements.Number(*finish->second, "mElementAfterClick") <= 0)
			throw SourceError(finish->second->place, "ends an order, so mElementAfterClick must say what comes next");
	}
}

// A task that cannot come, or that nothing counts for, would leave the player stuck.
void Tables::CheckTasks() const
{
	std::set<std::string> reported(std::begin(reportedByProgram), std::end(reportedByProgram)), opened;
	auto collect = [this](std::set<std::string> &numbers, const char *name, const std::string &column) {
		const CsvTable &table = Find(name);
		for (const auto &row : table.Rows()) {
			std::istringstream cell(table.Cell(row, column));
			for (std::string number; std::getline(cell, number, '#');)
				numbers.insert(number);
		}
	};
	for (const std::string &column : Find("Element").Columns())
		if (column.ends_with("ArchiveType"))
			collect(reported, "Element", column);
	collect(opened, "Element", "mTaskId");
	collect(opened, "Exp", "mTaskId");
	collect(opened, "Achievement", "mNextTaskId");
	const CsvTable &tasks = Find("Achievement");
	for (const auto &row : tasks.Rows()) {
		if (!reported.contains(tasks.Cell(row, "mProgressConditions")))
			throw SourceError(row.place, "nothing reports " + tasks.Cell(row, "mProgressConditions"));
		if (!opened.contains(tasks.Cell(row, "mAchievementID")))
			throw SourceError(row.place, "nothing leads to this task");
	}
}

void Tables::CheckOrder() const
{
	for (const RunRule &rule : runs) {
		const CsvTable &table = Find(rule.table);
		std::set<int> seen;
		int previous = 0;
		for (const auto &row : table.Rows()) {
			int value = table.Number(row, rule.column);
			if (value != 0 && value != previous && !seen.insert(value).second)
				throw SourceError(row.place, std::string("rows with an equal ") + rule.column + " must stand together");
			previous = value;
		}
	}
	for (const RisingRule &rule : risings) {
		const CsvTable &table = Find(rule.table);
		const CsvTable::Row *previous = nullptr;
		for (const auto &row : table.Rows()) {
			if (previous && table.Cell(*previous, rule.group) == table.Cell(row, rule.group) &&
				table.Number(*previous, rule.column) > table.Number(row, rule.column))
				throw SourceError(row.place, std::string(rule.column) + " must rise from row to row");
			previous = &row;
		}
	}
	for (const RunRule &rule : tracks) {
		const CsvTable &table = Find(rule.table);
		for (const auto &row : table.Rows()) {
			std::istringstream stages(table.Cell(row, rule.column));
			int reached = 0;
			for (std::string stage; std::getline(stages, stage, '|'); reached = std::stoi(stage))
				if (std::stoi(stage) <= reached)
					throw SourceError(row.place, std::string(rule.column) + ": the thresholds must rise");
		}
	}
	const CsvTable &levels = Find("Exp");
	for (std::size_t i = 0; i < levels.Rows().size(); i++) {
		const auto &row = levels.Rows()[i];
		if (levels.Number(row, "mID") != int(i) + 1)
			throw SourceError(row.place, "levels are 1, 2, 3 and so on");
		if (levels.Number(row, "mPlayerExp") < 1)
			throw SourceError(row.place, "a level needs an mPlayerExp above 0");
	}
}

void Tables::CheckGlobals(const KnownNames &known) const
{
	const CsvTable &globals = Find("Global");
	std::map<int, const CsvTable::Row *> rows;
	for (const auto &row : globals.Rows())
		rows[globals.Number(row, "mID")] = &row;
	for (int id : {85, 375, 378, 379}) {
		if (!rows.contains(id) || globals.Cell(*rows[id], "mValue1").empty())
			throw SourceError((mFolder / "Global.csv").string(), "the value " + std::to_string(id) + " is missing");
		try {
			CheckCell(id == 85 ? "sound#..." : "number", globals.Cell(*rows[id], "mValue1"), known);
		} catch (const std::invalid_argument &error) {
			throw SourceError(rows[id]->place, error.what());
		}
	}
	// The pearl merchant buys all elements of one type, so each of them must have a price.
	const CsvTable &elements = Find("Element");
	int pearl = globals.Number(*rows[379], "mValue1");
	for (const auto &row : elements.Rows())
		if (elements.Number(row, "mTypeId") == pearl && elements.Number(row, "mDisappearGainGold") <= 0)
			throw SourceError(
				row.place, "is what the pearl merchant buys (Global 379), but has no price (mDisappearGainGold)");
	if (pearl == 0)
		throw SourceError(rows[379]->place, "cannot be 0, or everything would belong to the pearl merchant");
}

void Tables::CheckLanguages() const
{
	const CsvTable &list = Find("Localization");
	bool hasFallback = false;
	for (const auto &row : list.Rows()) {
		if (!mLanguages.contains(list.Cell(row, "mLanguage")))
			throw SourceError(row.place, "there are no texts for " + list.Cell(row, "mLanguage"));
		hasFallback |= list.Number(row, "mID") == 2;
	}
	if (!hasFallback || !mLanguages.contains("en"))
		throw SourceError((mFolder / "Localization.csv").string(), "the language 2, English, is missing");

	const CsvTable &english = mLanguages.at("en");
	std::map<int, std::string> wanted;
	for (const auto &row : english.Rows())
		wanted[english.Number(row, "mID")] = Placeholders(english.Cell(row, "mValue"));
	for (const auto &[name, texts] : mLanguages) {
		std::set<int> known;
		for (const auto &row : texts.Rows()) {
			auto place = wanted.find(texts.Number(row, "mID"));
			if (place == wanted.end())
				throw SourceError(row.place, "there is no English text " + texts.Cell(row, "mID"));
			if (!known.insert(place->first).second)
				throw SourceError(row.place, "there is a text " + texts.Cell(row, "mID") + " already");
			if (Placeholders(texts.Cell(row, "mValue")) != place->second)
				throw SourceError(row.place, "needs the same places to fill in as the English text: " + place->second);
		}
	}
}

}
