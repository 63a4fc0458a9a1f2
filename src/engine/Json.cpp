#include "engine/Json.h"

#include "engine/Text.h"

#include <nlohmann/json.hpp>

struct Json::Document {
	nlohmann::json root;
	std::string error;
};

namespace {
const nlohmann::json &Part(const void *part)
{
	static const nlohmann::json none;
	return part ? *static_cast<const nlohmann::json *>(part) : none;
}
}

Json Json::Parse(std::string_view text)
{
	auto document = std::make_shared<Document>();
	Json json;
	try {
		document->root = nlohmann::json::parse(ValidText(text));
		json.mPart = &document->root;
	} catch (const nlohmann::json::exception &error) {
		document->error = error.what();
	}
	json.mDocument = std::move(document);
	return json;
}

const std::string &Json::Error() const
{
	static const std::string none;
	return mDocument ? mDocument->error : none;
}

Json Json::operator[](std::string_view member) const
{
	const nlohmann::json &part = Part(mPart);
	Json found;
	auto place = part.find(member);
	if (place == part.end())
		return found;
	found.mDocument = mDocument;
	found.mPart = &*place;
	return found;
}

std::vector<Json> Json::Items() const
{
	std::vector<Json> items;
	if (!Part(mPart).is_array())
		return items;
	for (const nlohmann::json &entry : Part(mPart)) {
		Json &item = items.emplace_back();
		item.mDocument = mDocument;
		item.mPart = &entry;
	}
	return items;
}

std::string Json::Text() const
{
	const nlohmann::json &part = Part(mPart);
	if (part.is_string())
		return part.get<std::string>();
	return part.is_number() ? part.dump() : "";
}
