#pragma once

#include "engine/PerRun.h"

#include <map>
#include <string>

// For tables that were made from those of a server: which column stands for which of the server's fields, as an XML
// file in the resources says. The game has no such table, and nobody uses this.
//
//     <Dictionary><Class Name="Exp"><Field Server="level" Client="mID" FieldNum="1" Type="int"/></Class></Dictionary>
class CsvS2CFieldDicTool {
public:
	struct ClientField {
		std::string fieldName;
		std::string fieldNum;
		std::string type;
	};
	using Fields = std::map<std::string, ClientField>;          // by the server's name
	inline static PerRun<std::map<std::string, Fields>> csvDic; // by table

	static void Load();

	// Each is empty, or 0, when there is no such thing.
	static std::string ClientName(const std::string &table, const std::string &serverField);
	static int FieldCount(const std::string &table);
	static std::string ServerName(const std::string &table, int number);
	static std::string TypeOf(const std::string &table, int number);
};
