#pragma once

#include "engine/PerRun.h"

#include <map>
#include <string>

// Maps the columns of a table to the fields of a server's table from which it was made, as an XML file in the resources
// lists them. The game has no such table, and nothing uses this class.
//
//     <Dictionary><Class Name="Exp"><Field Server="level" Client="mID" FieldNum="1" Type="int"/></Class></Dictionary>
class CsvS2CFieldDicTool {
public:
	struct ClientField {
		std::string fieldName;
		std::string fieldNum;
		std::string type;
	};
	using Fields = std::map<std::string, ClientField>;          // by the server's field name
	inline static PerRun<std::map<std::string, Fields>> csvDic; // by the table's name

	static void Load();

	// These return an empty text, or 0, when there is no such table or field.
	static std::string ClientName(const std::string &table, const std::string &serverField);
	static int FieldCount(const std::string &table);
	static std::string ServerName(const std::string &table, int number);
	static std::string TypeOf(const std::string &table, int number);
};
