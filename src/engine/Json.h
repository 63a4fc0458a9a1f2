#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// A JSON document from outside, or a part of one. Whatever is missing or of another kind reads as empty, so a reader
// asks for what it needs without testing each step: `json["ip_data"].Items()`, `json["version"].Text()`.
class Json {
public:
	static Json Parse(std::string_view text);
	// Returns why the document could not be read, or an empty text when it could.
	const std::string &Error() const;

	Json operator[](std::string_view member) const;
	// The entries of an array.
	std::vector<Json> Items() const;
	// Returns a string as it is and a number in digits; an empty text for anything else.
	std::string Text() const;
	bool IsMissing() const { return !mPart; }

private:
	struct Document;

	std::shared_ptr<const Document> mDocument;
	const void *mPart = nullptr;
};
