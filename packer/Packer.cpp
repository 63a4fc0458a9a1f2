#include "packer/Packer.h"

#include "packer/MapGround.h"
#include "packer/Output.h"
#include "packer/PictureBook.h"
#include "packer/Shelves.h"
#include "packer/Sound.h"
#include "packer/Tables.h"
#include "packer/Templates.h"
#include "packer/Workshop.h"

namespace packer {

namespace {
constexpr int spriteScale = 2;

// Each map's layers, for the game server, and its ground in pieces, for the scene.
void PackMaps(const std::filesystem::path &source, const PictureBook &book, const Tables &tables, Workshop &workshop,
	Output &output)
{
	constexpr int pieceSize = 9; // cells
	for (const auto &file : FilesIn(source, ".txt")) {
		MapDesign map(file);
		for (int cell = 0; cell < map.Width() * map.Height(); cell++)
			if (int element = map.At(MapDesign::Elements, cell % map.Width(), cell / map.Width());
				element != 0 && !tables.Has("Element", element))
				throw SourceError(file.string(), "there is no element " + std::to_string(element));
		const char *layers[] = {"land", "elements", "areas", "fog"};
		for (int i = 0; i < MapDesign::LayerCount; i++)
			output.AddToArchive(
				"Maps", map.Name() + "/" + layers[i], AssetKind::Bytes, map.ToText(MapDesign::Layer(i)), file.string());
		std::string open;
		for (int area : map.OpenAreas())
			open += (open.empty() ? "" : "#") + std::to_string(area);
		output.AddToArchive("Maps", map.Name() + "/open", AssetKind::Bytes, open, file.string());

		std::string recipe = "ground\n" + map.ToText(MapDesign::Areas) + "\n" + MapGround::Recipe(map, book);
		const int columns = (map.Width() + pieceSize - 1) / pieceSize;
		const int rows = (map.Height() + pieceSize - 1) / pieceSize;
		std::vector<std::string> pieces(columns * rows);
		ForEachAtOnce(pieces.size(), [&](int i) {
			int left = i % columns * pieceSize, top = i / columns * pieceSize;
			pieces[i] = workshop.Make(recipe + std::to_string(i), [&] {
				return MapGround(map, book)
					.Paint(left, top, std::min(pieceSize, map.Width() - left), std::min(pieceSize, map.Height() - top))
					.ToPng();
			});
		});
		for (std::size_t i = 0; i < pieces.size(); i++)
			output.Add("ui_texture",
				"ground_" + map.Name() + "_" + std::to_string(i % columns) + "_" + std::to_string(i / columns),
				AssetKind::Texture, pieces[i], file.string());
	}
}

// Textures lie in the bundle "ui_texture"; those below pictures/resources/, and all sprites, are there before it.
void PackPictures(const std::filesystem::path &source, const PictureBook &book, Workshop &workshop, Output &output)
{
	const auto &entries = book.Entries();
	std::vector<std::string> recipes;
	std::string spriteRecipe = "sprites\n";
	for (const auto &entry : entries) {
		recipes.push_back(book.Recipe(*entry));
		if (entry->IsSprite())
			spriteRecipe += entry->name + "\n" + recipes.back();
	}

	std::vector<std::string> textures(entries.size());
	ForEachAtOnce(entries.size(), [&](int i) {
		if (entries[i]->IsTexture())
			textures[i] = workshop.Make("texture\n" + recipes[i], [&] { return book.Draw(*entries[i]).ToPng(); });
	});
	for (std::size_t i = 0; i < entries.size(); i++) {
		if (!entries[i]->IsTexture())
			continue;
		if (entries[i]->file.starts_with((source / "resources").string()))
			output.AddToArchive("Resources", entries[i]->name, AssetKind::Texture, textures[i], entries[i]->place);
		else
			output.Add("ui_texture", entries[i]->name, AssetKind::Texture, textures[i], entries[i]->place);
	}

	SpriteAtlas atlas{"SpriteSheet", spriteScale, {}};
	std::string sheet;
	auto drawAll = [&] {
		std::vector<NamedPicture> sprites;
		for (const auto &entry : entries)
			if (entry->IsSprite())
				sprites.push_back({entry->name, {}, entry->left * spriteScale, entry->right * spriteScale,
					entry->top * spriteScale, entry->bottom * spriteScale});
		ForEachAtOnce(sprites.size(), [&](int i) { sprites[i].picture = book.Draw(sprites[i].name, spriteScale); });
		sheet = LayOnShelves(sprites, atlas).ToPng();
		return atlas.ToText();
	};
	std::string places = workshop.Make("places of " + spriteRecipe, drawAll);
	sheet = workshop.Make(spriteRecipe, [&] {
		if (sheet.empty())
			drawAll();
		return sheet;
	});
	output.AddToArchive("Resources", "Sprites", AssetKind::Atlas, places, source.string());
	output.AddToArchive("Resources", atlas.texture, AssetKind::Texture, sheet, source.string());
}

// The clips lie in the bundle "sound"; those below sounds/resources/ are there before it, too.
void PackSounds(const std::filesystem::path &source, const SoundBook &book, Workshop &workshop, Output &output)
{
	const auto &entries = book.Entries();
	std::vector<std::string> clips(entries.size());
	ForEachAtOnce(entries.size(), [&](int i) {
		clips[i] = workshop.Make("clip\n" + book.Recipe(*entries[i]), [&] { return book.Play(*entries[i]); });
	});
	for (std::size_t i = 0; i < entries.size(); i++) {
		if (entries[i]->place.starts_with((source / "resources").string()))
			output.AddToArchive("Resources", entries[i]->name, AssetKind::Clip, clips[i], entries[i]->place);
		output.Add("sound", entries[i]->name, AssetKind::Clip, clips[i], entries[i]->place);
	}
}

KnownNames NamesOf(const PictureBook &pictures, const SoundBook &sounds)
{
	KnownNames known;
	for (const auto &picture : pictures.Entries()) {
		if (picture->IsTexture())
			known.names["texture"].insert(picture->name);
		if (picture->IsSprite())
			known.names["sprite"].insert(picture->name);
	}
	for (const auto &sound : sounds.Entries())
		known.names["clip"].insert(sound->name);
	return known;
}

// Files that the game reads as they are: behaviour trees and animation clips.
void PackPlainFiles(const std::filesystem::path &folder, const std::string &ending, Output &output)
{
	for (const auto &file : FilesIn(folder, ending)) {
		std::string name = std::filesystem::relative(file, folder).replace_extension().generic_string();
		output.AddToArchive("Resources", name, AssetKind::Bytes, ReadFile(file), file.string());
	}
}
}

void Pack(const std::filesystem::path &source, const std::filesystem::path &folder)
{
	if (!std::filesystem::is_directory(source))
		throw SourceError(source.string(), "is no folder");
	Workshop workshop(folder / "workshop");
	Output output;
	output.AddBundle("ui_texture");
	output.AddBundle("sound");
	output.AddBundle("bin");
	output.AddBundle("tank_effect", {"ui_texture"});
	output.AddBundle("battle_tank", {"ui_texture"});
	output.AddBundle("blocks", {"ui_texture"});
	output.AddBundle("blocks2", {"ui_texture"});
	output.AddBundle("ui", {"ui_texture"});

	PictureBook pictures(source / "pictures");
	PackPictures(source / "pictures", pictures, workshop, output);
	SoundBook sounds(source / "sounds");
	PackSounds(source / "sounds", sounds, workshop, output);
	Tables tables(source / "tables", source / "texts");
	tables.Check(NamesOf(pictures, sounds));
	PackMaps(source / "maps", pictures, tables, workshop, output);
	PackPlainFiles(source / "resources", ".tree", output);
	PackPlainFiles(source / "resources", ".clip", output);

	Templates templates;
	templates.ReadFolder(source / "resources", "");
	templates.ReadFolder(source / "effects", "tank_effect");
	templates.ReadFolder(source / "figures", "battle_tank");
	templates.ReadFolder(source / "blocks", "blocks");
	templates.ReadFolder(source / "ui", "ui");
	templates.Pack(output);

	output.Write(folder);
	workshop.CleanUp();
}

}
