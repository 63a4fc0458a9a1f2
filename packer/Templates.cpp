#include "packer/Templates.h"

#include "engine/AudioClip.h"
#include "engine/Template.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Texture.h"
#include "packer/Source.h"
#include "windows/FenroUI.h"

#include <iostream>
#include <sstream>

namespace packer {

namespace {
// While this lives, the engine finds what templates name: the pictures, sprites and sounds that have just been packed.
class AssetsForTemplates {
public:
	explicit AssetsForTemplates(const Output &output);
	~AssetsForTemplates()
	{
		Texture::SetSource(nullptr);
		AudioClip::SetSource(nullptr);
		AtlasSprite::SetSource(nullptr);
	}

private:
	Atlas mAtlas;
};

AssetsForTemplates::AssetsForTemplates(const Output &output)
{
	auto find = [&output](std::string_view name, AssetKind kind) {
		const Asset *asset = output.Find(std::string(name));
		return asset && asset->kind == kind ? asset : nullptr;
	};
	Texture::SetSource([find](std::string_view name) {
		const Asset *asset = find(name, AssetKind::Texture);
		return asset ? Texture::FromFile(std::string(name), asset->bytes) : Texture();
	});
	AudioClip::SetSource([find](std::string_view name) {
		const Asset *asset = find(name, AssetKind::Clip);
		return asset ? AudioClip::FromFile(std::string(name), asset->bytes) : AudioClip();
	});
	SpriteAtlas sprites = SpriteAtlas::FromText(output.Find("Sprites")->bytes);
	mAtlas = Atlas(sprites, Texture::Find(sprites.texture));
	AtlasSprite::SetSource([this](std::string_view name) { return mAtlas.Find(name); });
}

// Returns why the game would not find this window, or would show it half made; empty when all is well.
std::string FaultOf(FenroUI &screen, const std::string &name, std::string_view text)
{
	const Description &kind = screen.GetDescription();
	const std::string className(kind.Name());
	const WindowRow *row = FindWindow(className);
	if (row && row->templateName != name)
		return "the game looks for this window as " + std::string(row->templateName) + " (src/windows/Windows.cpp)";
	if (row && !kind.FindOperation("Open") && !kind.FindOperation("OpenTask"))
		return "the DESCRIBE line of " + className + " does not name its Open";
	for (const Field &field : kind.OwnFields()) {
		const std::string none = std::string(field.name) + " = none";
		if (field.kind->isNone && field.kind->isNone(field.at(screen)) && text.find(none) == text.npos)
			return className + " also needs its " + field.name + "; if it does without, write " + none;
	}
	return "";
}
}

void Templates::ReadFolder(const std::filesystem::path &folder, const std::string &bundle)
{
	for (const auto &file : FilesIn(folder, ".scene")) {
		std::string name = std::filesystem::relative(file, folder).replace_extension().generic_string();
		Add(name, {bundle, file.string(), 1, ReadFile(file)});
	}
	for (const auto &file : FilesIn(folder, ".txt")) {
		std::string prefix = std::filesystem::relative(file.parent_path(), folder).generic_string();
		SplitFile(file, prefix == "." ? "" : prefix + "/", bundle);
	}
}

void Templates::SplitFile(const std::filesystem::path &file, const std::string &prefix, const std::string &bundle)
{
	constexpr std::string_view start = "object ";
	Entry entry{bundle, file.string(), 0, ""};
	std::string name;
	std::istringstream lines(ReadFile(file));
	int number = 1;
	for (std::string line; std::getline(lines, line); number++) {
		if (line.starts_with(start)) {
			if (!name.empty())
				Add(prefix + name, std::move(entry));
			entry = {bundle, file.string(), number, ""};
			name = line.substr(start.size(), line.find(" : ") - start.size());
			name.erase(name.find_last_not_of(" \t\r") + 1);
		} else if (name.empty() && !line.empty() && line[0] != '#') {
			throw SourceError(file.string() + ":" + std::to_string(number), "a template begins with \"object NAME\"");
		}
		if (!line.empty() && line[0] != '#')
			entry.text += line;
		entry.text += '\n';
	}
	if (!name.empty())
		Add(prefix + name, std::move(entry));
}

void Templates::AddByPattern(const std::string &name, const std::filesystem::path &pattern,
	const std::map<std::string, std::string> &values, const std::string &bundle)
{
	std::string text = ReadFile(pattern);
	for (const auto &[key, value] : values) {
		const std::string wanted = "{" + key + "}";
		for (std::size_t at = text.find(wanted); at != text.npos; at = text.find(wanted, at + value.size()))
			text.replace(at, wanted.size(), value);
	}
	Add(name, {bundle, pattern.string(), 1, text});
}

void Templates::Add(const std::string &name, Entry entry)
{
	std::string place = entry.file + ":" + std::to_string(entry.firstLine);
	auto [other, isNew] = mEntries.emplace(name, std::move(entry));
	if (!isNew)
		throw SourceError(place, "there is a template " + name + " already, in " + other->second.file);
	mOrder.push_back(name);
}

const std::vector<Ref<Object>> &Templates::Load(Entry &entry)
{
	if (entry.isBeingRead)
		throw SourceError(entry.file, "a template begins with a copy of itself");
	if (entry.isRead)
		return entry.objects;
	entry.isBeingRead = true;
	// Empty lines in front keep the line numbers right.
	std::string text = std::string(entry.firstLine - 1, '\n') + entry.text;
	entry.objects = ReadTemplates(text, entry.file, [this](std::string_view name) -> Ref<Object> {
		auto place = mEntries.find(std::string(name));
		if (place == mEntries.end())
			return nullptr;
		const auto &objects = Load(place->second);
		return objects.empty() ? nullptr : objects.front();
	});
	entry.isBeingRead = false;
	entry.isRead = true;
	return entry.objects;
}

void Templates::Pack(Output &output)
{
	AssetsForTemplates assets(output);
	for (const std::string &name : mOrder) {
		Entry &entry = mEntries.at(name);
		Load(entry);
		std::string place = entry.file + ":" + std::to_string(entry.firstLine);
		if (entry.bundle.empty())
			output.AddToArchive("Resources", name, AssetKind::Template, entry.text, place);
		else
			output.Add(entry.bundle, name, AssetKind::Template, entry.text, place);
	}
}

void Templates::Check(const std::set<int> &texts) const
{
	constexpr std::string_view textField = "mLanguageID = ";
	for (const auto &[name, entry] : mEntries) {
		std::istringstream lines(entry.text);
		int number = entry.firstLine;
		for (std::string line; std::getline(lines, line); number++) {
			const std::size_t field = line.find(textField);
			const int text = field == line.npos ? 0 : std::atoi(line.c_str() + field + textField.size());
			if (text != 0 && !texts.contains(text))
				throw SourceError(
					entry.file + ":" + std::to_string(number), "there is no text " + std::to_string(text));
		}
		for (const Ref<Object> &object : entry.objects)
			if (const Ref<FenroUI> screen = object->Get<FenroUI>())
				if (const std::string fault = FaultOf(*screen, name, entry.text); !fault.empty())
					throw SourceError(entry.file + ":" + std::to_string(entry.firstLine), fault);
	}
}

void Templates::PrintOpenFields(const std::string &wanted) const
{
	for (const std::string &name : mOrder)
		if (name.find(wanted) != name.npos)
			for (const Ref<Object> &object : mEntries.at(name).objects)
				for (const std::string &field : OpenFields(*object))
					std::cout << field << '\n';
}

std::vector<Ref<Object>> Templates::ObjectsOf(const std::string &bundle) const
{
	std::vector<Ref<Object>> objects;
	for (const auto &[name, entry] : mEntries)
		if (entry.bundle == bundle)
			objects.insert(objects.end(), entry.objects.begin(), entry.objects.end());
	return objects;
}

}
