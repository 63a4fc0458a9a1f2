#include "config/CsvS2CFieldDicTool.h"

#include "config/ConfigTable.h"
#include "engine/Text.h"

#include <glib.h>

namespace {
using Fields = CsvS2CFieldDicTool::Fields;

struct Dictionary {
	std::map<std::string, Fields> tables;
	Fields *current = nullptr; // the table whose fields are being read
};

std::string Attribute(std::string_view wanted, const char **names, const char **values)
{
	for (; *names; names++, values++)
		if (*names == wanted)
			return *values;
	return "";
}

void ReadElement(
	GMarkupParseContext *, const char *name, const char **names, const char **values, void *dictionary, GError **)
{
	auto &[tables, current] = *static_cast<Dictionary *>(dictionary);
	const std::string_view tag = name;
	if (tag == "Class")
		current = &tables[Attribute("Name", names, values)];
	else if (tag == "Field" && current)
		(*current)[Attribute("Server", names, values)] = {
			Attribute("Client", names, values), Attribute("FieldNum", names, values), Attribute("Type", names, values)};
}

const Fields &FieldsOf(const std::string &table)
{
	static const Fields none;
	auto place = CsvS2CFieldDicTool::csvDic->find(table);
	return place == CsvS2CFieldDicTool::csvDic->end() ? none : place->second;
}

Fields::value_type FindByNumber(const std::string &table, int number)
{
	for (const auto &field : FieldsOf(table))
		if (TryReadInt(field.second.fieldNum) == number)
			return field;
	return {};
}
}

void CsvS2CFieldDicTool::Load()
{
	const std::string *file = FindTableFile("S2CFieldDic", TableSource::BuiltIn);
	if (!file)
		return;
	Dictionary dictionary;
	const GMarkupParser parser{.start_element = ReadElement};
	GMarkupParseContext *document = g_markup_parse_context_new(&parser, {}, &dictionary, nullptr);
	GError *error = nullptr;
	if (g_markup_parse_context_parse(document, file->data(), file->size(), &error) &&
		g_markup_parse_context_end_parse(document, &error))
		*csvDic = std::move(dictionary.tables);
	else
		LogBadTable("S2CFieldDic", error->message);
	g_clear_error(&error);
	g_markup_parse_context_free(document);
}

std::string CsvS2CFieldDicTool::ClientName(const std::string &table, const std::string &serverField)
{
	const Fields &fields = FieldsOf(table);
	auto field = fields.find(serverField);
	return field == fields.end() ? "" : field->second.fieldName;
}

int CsvS2CFieldDicTool::FieldCount(const std::string &table)
{
	return int(FieldsOf(table).size());
}

std::string CsvS2CFieldDicTool::ServerName(const std::string &table, int number)
{
	return FindByNumber(table, number).first;
}

std::string CsvS2CFieldDicTool::TypeOf(const std::string &table, int number)
{
	return FindByNumber(table, number).second.type;
}
