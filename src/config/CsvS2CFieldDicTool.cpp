#include "config/CsvS2CFieldDicTool.h"

#include "config/ConfigTable.h"
#include "engine/Text.h"

#include <boost/property_tree/xml_parser.hpp>

#include <sstream>

namespace {
using boost::property_tree::ptree;
using Fields = CsvS2CFieldDicTool::Fields;

std::string Attribute(const ptree &element, const char *name)
{
	return element.get(std::string("<xmlattr>.") + name, "");
}

void Read(const ptree &table)
{
	Fields &fields = (*CsvS2CFieldDicTool::csvDic)[Attribute(table, "Name")];
	for (const auto &[tag, field] : table)
		if (tag == "Field")
			fields[Attribute(field, "Server")] = {
				Attribute(field, "Client"), Attribute(field, "FieldNum"), Attribute(field, "Type")};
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
	ptree document;
	try {
		std::istringstream text(*file);
		read_xml(text, document);
	} catch (const std::exception &error) {
		LogBadTable("S2CFieldDic", error.what());
		return;
	}
	csvDic->clear();
	for (const auto &[rootTag, root] : document)
		for (const auto &[tag, table] : root)
			if (tag == "Class")
				Read(table);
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
