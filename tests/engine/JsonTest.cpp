#include "engine/Json.h"

#include <gtest/gtest.h>

TEST(Json, WhatIsMissingReadsAsEmpty)
{
	const Json json = Json::Parse(R"({"version": "1.11.0", "maintenance": 1, "none": null,
		"ip_data": [{"ip": "127.0.0.1", "port": "22322"}, {}]})");
	EXPECT_EQ(json.Error(), "");
	EXPECT_EQ(json["version"].Text(), "1.11.0");
	EXPECT_EQ(json["maintenance"].Text(), "1");
	EXPECT_EQ(json["none"].Text(), "");
	EXPECT_EQ(json["ip_data"].Text(), "");
	EXPECT_EQ(json["absent"]["deeper"].Text(), "");
	EXPECT_TRUE(json["absent"].IsMissing());
	EXPECT_TRUE(json["version"].Items().empty());

	const auto rows = json["ip_data"].Items();
	ASSERT_EQ(rows.size(), 2u);
	EXPECT_EQ(rows[0]["port"].Text(), "22322");
	EXPECT_EQ(rows[1]["port"].Text(), "");
}

TEST(Json, ABadDocumentIsAnErrorValue)
{
	for (const char *text : {"", "<html>", "{\"a\": ", "{} {}"}) {
		const Json json = Json::Parse(text);
		EXPECT_NE(json.Error(), "") << text;
		EXPECT_TRUE(json.IsMissing());
		EXPECT_EQ(json["a"].Text(), "");
	}
	EXPECT_EQ(Json::Parse("{\"a\": \"\xFF\"}")["a"].Text(), "\uFFFD");
}
