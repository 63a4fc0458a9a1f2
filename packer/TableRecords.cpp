#include "packer/TableRecords.h"

#include "engine/Record.h"

#include <charconv>

namespace packer {

namespace {
constexpr const char *rowList = "mSzDataList";

template <class T>
T ReadCell(const std::string &cell, const std::string &column, const std::string &place)
{
	T number{};
	auto [end, error] = std::from_chars(cell.data(), cell.data() + cell.size(), number);
	if (error != std::errc() || end != cell.data() + cell.size())
		throw SourceError(
			place, column + ": \"" + cell + "\" is no " + (std::is_integral_v<T> ? "whole number" : "number"));
	return number;
}
}

std::string EncodeTable(const std::string &name, const CsvTable &table)
{
	const RecordInfo *info = FindRecord("QVGame." + name);
	if (!info)
		throw std::runtime_error("the program knows no table " + name);
	std::shared_ptr<void> record = info->make();
	AnyRecord rows(*info, record.get());
	for (const auto &source : table.Rows()) {
		AnyRecord row = rows.AddRow(rowList);
		for (std::size_t i = 0; i < source.cells.size(); i++) {
			const std::string &column = table.Columns()[i], &cell = source.cells[i];
			const FieldInfo *field = row.Info().Find(column);
			if (!field)
				throw SourceError(table.PlaceOfColumn(i),
					"the table " + name + " has no column " + column + "; proto/qv_*.proto say which it has");
			if (cell.empty())
				continue;
			if (field->type == FieldType::Text)
				row.SetText(column, cell);
			else if (field->type == FieldType::Float)
				row.SetNumber(column, ReadCell<float>(cell, column, table.PlaceOf(source, column)));
			else
				row.SetNumber(column, ReadCell<int>(cell, column, table.PlaceOf(source, column)));
		}
	}
	return EncodeRecord(*info, record.get());
}

}
