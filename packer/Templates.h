#pragma once

#include "engine/Object.h"
#include "packer/Output.h"

#include <map>
#include <set>

namespace packer {

// The templates and scenes of the game. Each top object of a .txt file is a template, named by the folders above it and
// its own name; a .scene file is one scene. All are read through the engine's own reader, so that a name that does not
// exist fails here and not in the game.
class Templates {
public:
	// Reads all templates and scenes below a folder, for a bundle. Their names begin at that folder.
	void ReadFolder(const std::filesystem::path &folder, const std::string &bundle);

	// Adds a template that is made from a pattern: "{id}" in its text is replaced by values["id"].
	void AddByPattern(const std::string &name, const std::filesystem::path &pattern,
		const std::map<std::string, std::string> &values, const std::string &bundle);
	bool Has(const std::string &name) const { return mEntries.contains(name); }

	void Pack(Output &output);
	// Refuses texts that do not exist, and windows that the game would not find or could not fill.
	void Check(const std::set<int> &texts) const;

	// Prints the open fields (see engine/Template.h) of all templates that have `wanted` in their name.
	void PrintOpenFields(const std::string &wanted) const;
	// All templates of a bundle, once they are packed.
	std::vector<Ref<Object>> ObjectsOf(const std::string &bundle) const;

private:
	struct Entry {
		std::string bundle; // empty for the resources that are there before any bundle
		std::string file;
		int firstLine;
		std::string text;
		std::vector<Ref<Object>> objects;
		bool isRead = false;
		bool isBeingRead = false;
	};

	void Add(const std::string &name, Entry entry);
	void SplitFile(const std::filesystem::path &file, const std::string &prefix, const std::string &bundle);
	const std::vector<Ref<Object>> &Load(Entry &entry);

	std::map<std::string, Entry> mEntries;
	std::vector<std::string> mOrder;
};

}
