#pragma once

#include <filesystem>
#include <optional>
#include <string>

namespace packer {

// Makes the game's data from its sources: pictures and sounds are drawn and played from their descriptions, tables
// encoded, templates checked. What has not changed since the last run is used again. Throws SourceError with the file,
// the line and what is wrong. With `openFieldsOf`, also prints the open fields of all templates that have it in their
// name (see engine/Template.h).
void Pack(const std::filesystem::path &source, const std::filesystem::path &output,
	const std::optional<std::string> &openFieldsOf = {});

}
