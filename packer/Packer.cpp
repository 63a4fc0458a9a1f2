#include "packer/Packer.h"

#include "board/BoardGround.h"
#include "engine/Component.h"
#include "engine/motion/AnimationClip.h"
#include "engine/trees/BehaviourTree.h"
#include "garden/rules/ElementId.h"
#include "packer/MapGround.h"
#include "packer/Output.h"
#include "packer/PictureBook.h"
#include "packer/Shelves.h"
#include "packer/Sound.h"
#include "packer/TableRecords.h"
#include "packer/Tables.h"
#include "packer/Templates.h"
#include "packer/Workshop.h"
#include "tilemap/OrientedBlock.h"

#include <deque>
#include <memory>
#include <mutex>
#include <optional>

namespace packer {

namespace {
constexpr const char *resources = "Resources"; // the archive that is there before any bundle
constexpr int spriteScale = 2;

// One run over all sources. What stands below a folder "resources" goes into the archive of that name.
class Packing {
public:
	Packing(const std::filesystem::path &source, const std::filesystem::path &output)
		: mSource(source), mWorkshop(output / "workshop"), mPictures(source / "pictures"), mSounds(source / "sounds"),
		  mTables(source / "tables", source / "texts")
	{
	}

	void PackAll();
	const Templates &GetTemplates() const { return mTemplates; }
	void Write(const std::filesystem::path &folder)
	{
		mOutput.Write(folder);
		mWorkshop.CleanUp();
	}

private:
	// Something slow to make, and what is done with it then.
	struct Work {
		std::string recipe;
		std::function<std::string()> make;
		std::function<void(std::string made)> add;
	};

	KnownNames Names() const;
	void PackTextures();
	void PackSprites();
	void PackSounds();
	void PackTables();
	void PackMap(const std::filesystem::path &file);
	void PackGround(const MapDesign &map, const std::string &place);
	void PackClips();
	void PackTrees();
	void PackTemplates();
	void AddElementBlocks();
	void CheckBlocks() const;
	void DoWork();

	std::filesystem::path mSource;
	Workshop mWorkshop;
	PictureBook mPictures;
	SoundBook mSounds;
	Tables mTables;
	std::deque<MapDesign> mMaps; // a deque, as grounds are painted from references to them
	std::vector<Work> mWork;
	Templates mTemplates;
	Output mOutput;
};

void Packing::PackAll()
{
	mOutput.AddBundle("ui_texture");
	mOutput.AddBundle("sound");
	mOutput.AddBundle("bin");
	mOutput.AddBundle("tank_effect", {"ui_texture"});
	mOutput.AddBundle("battle_tank", {"ui_texture"});
	mOutput.AddBundle("blocks", {"ui_texture"});
	mOutput.AddBundle("blocks2", {"ui_texture"});
	mOutput.AddBundle("ui", {"ui_texture"});

	// What takes longest is begun first.
	PackSprites();
	for (const auto &file : FilesIn(mSource / "maps", ".txt"))
		PackMap(file);
	PackSounds();
	PackTextures();
	DoWork();
	mTables.Check(Names());
	mTables.Complete();
	PackTables();
	PackClips();
	PackTrees();
	PackTemplates();
}

// Does all work on all processors at once.
void Packing::DoWork()
{
	std::vector<std::string> made(mWork.size());
	ForEachAtOnce(int(mWork.size()), [&](int i) { made[i] = mWorkshop.Make(mWork[i].recipe, mWork[i].make); });
	for (std::size_t i = 0; i < mWork.size(); i++)
		mWork[i].add(std::move(made[i]));
}

KnownNames Packing::Names() const
{
	KnownNames known;
	for (const auto &picture : mPictures.Entries()) {
		if (picture->IsTexture())
			known.names["texture"].insert(picture->name);
		if (picture->IsSprite())
			known.names["sprite"].insert(picture->name);
	}
	for (const auto &sound : mSounds.Entries())
		known.names["clip"].insert(sound->name);
	return known;
}

void Packing::PackTextures()
{
	const std::string early = (mSource / "pictures/resources").string();
	for (const auto &picture : mPictures.Entries()) {
		if (!picture->IsTexture())
			continue;
		const PictureBook::Entry &entry = *picture;
		// Icons are drawn as finely as their sprites.
		const int scale = entry.IsSprite() ? spriteScale : 1;
		mWork.push_back({(entry.IsSprite() ? "icon\n" : "texture\n") + mPictures.Recipe(entry),
			[this, &entry, scale] { return mPictures.DrawLayers(entry, scale).ToFile(); },
			[this, &entry, isEarly = entry.place.starts_with(early)](std::string texture) {
				if (isEarly)
					mOutput.AddToArchive(resources, entry.name, AssetKind::Texture, std::move(texture), entry.place);
				else
					mOutput.Add("ui_texture", entry.name, AssetKind::Texture, std::move(texture), entry.place);
			}});
	}
}

// All sprites lie on one texture, so that a screen full of them is drawn at once.
void Packing::PackSprites()
{
	const std::string textureName = "SpriteSheet";
	std::vector<NamedPicture> sprites;
	std::string recipe = "sprites\n";
	for (const auto &entry : mPictures.Entries()) {
		if (!entry->IsSprite())
			continue;
		if (entry->width * spriteScale > WidestOnShelf)
			throw SourceError(entry->place, "a sprite is at most " + std::to_string(WidestOnShelf / spriteScale) +
												" pixels wide; a texture may be wider");
		recipe += entry->name + "\n" + mPictures.Recipe(*entry);
		sprites.push_back({entry->name, nullptr, entry->left * spriteScale, entry->right * spriteScale,
			entry->top * spriteScale, entry->bottom * spriteScale});
	}
	auto make = [this, sprites, textureName]() mutable {
		ForEachAtOnce(
			sprites.size(), [&](int i) { sprites[i].picture = &mPictures.Draw(sprites[i].name, spriteScale); });
		SpriteAtlas atlas{textureName, spriteScale, {}};
		const std::string sheet = LayOnShelves(sprites, atlas).ToWebp();
		return atlas.ToText() + "\n" + sheet;
	};
	auto add = [this, textureName](const std::string &made) {
		const std::size_t end = made.find("\n\n") + 1;
		const std::string place = (mSource / "pictures").string();
		mOutput.AddToArchive(resources, "Sprites", AssetKind::Atlas, made.substr(0, end), place);
		mOutput.AddToArchive(resources, textureName, AssetKind::Texture, made.substr(end + 1), place);
	};
	mWork.push_back({std::move(recipe), make, add});
}

// Sounds that are needed before any bundle is open are packed twice: later the program looks for them in "sound", too.
void Packing::PackSounds()
{
	const std::string early = (mSource / "sounds/resources").string();
	for (const auto &sound : mSounds.Entries()) {
		const SoundBook::Entry &entry = *sound;
		mWork.push_back({"clip\n" + mSounds.Recipe(entry), [this, &entry] { return mSounds.Play(entry); },
			[this, &entry, isEarly = entry.place.starts_with(early)](std::string clip) {
				if (isEarly)
					mOutput.AddToArchive(resources, entry.name, AssetKind::Clip, clip, entry.place);
				mOutput.Add("sound", entry.name, AssetKind::Clip, std::move(clip), entry.place);
			}});
	}
}

// Packs all tables. Languages and texts also go into the archive that is there before any bundle, for the first screen.
void Packing::PackTables()
{
	const std::string tables = (mSource / "tables").string(), texts = (mSource / "texts").string();
	auto addEarly = [this](const std::string &name, const std::string &bytes, const std::string &place) {
		mOutput.AddToArchive(resources, "CsvBin/" + name, AssetKind::Bytes, bytes, place);
	};
	for (const auto &[name, table] : mTables.All()) {
		std::string bytes = EncodeTable(name, table);
		if (name == "Localization")
			addEarly(name, bytes, tables);
		mOutput.Add("bin", name, AssetKind::Bytes, std::move(bytes), tables);
	}
	for (const auto &[name, table] : mTables.Languages()) {
		std::string bytes = EncodeTable("Language", table);
		addEarly(name, bytes, texts);
		mOutput.Add("bin", name, AssetKind::Bytes, std::move(bytes), texts);
	}
}

// The layers of a map are for the game server, in an archive of their own; its ground is a texture for the scene.
void Packing::PackMap(const std::filesystem::path &file)
{
	const MapDesign &map = mMaps.emplace_back(file);
	auto add = [&](const char *name, std::string text) {
		mOutput.AddToArchive("Maps", map.Name() + "/" + name, AssetKind::Bytes, std::move(text), file.string());
	};
	add("land", map.ToText(MapDesign::Land));
	add("elements", map.ToText(MapDesign::Elements));
	add("areas", map.ToText(MapDesign::Areas));
	add("fog", map.ToText(MapDesign::Fog));
	std::string open;
	for (int area : map.OpenAreas())
		open += (open.empty() ? "" : "#") + std::to_string(area);
	add("open", open);
	std::string workers;
	for (const MapDesign::Worker &worker : map.Workers())
		workers += (workers.empty() ? "" : "|") + std::to_string(worker.element) + "#" + std::to_string(worker.x) +
				   "#" + std::to_string(worker.z);
	add("workers", workers);

	if (!map.HasOwnGround())
		return;
	PackGround(map, file.string());
}

// Packs the whole ground as one picture, and in finer pieces for a close view.
void Packing::PackGround(const MapDesign &map, const std::string &place)
{
	constexpr int farCell = 64;                                                     // pixels
	constexpr int pieceCells = BoardGround::PieceCells, margin = MapGround::Margin; // cells
	// The ground is only computed when something has changed, by the first thread that needs it.
	struct Painter {
		Lands lands;
		std::once_flag isReady;
		std::optional<MapGround> ground;
	};
	const auto painter = std::make_shared<Painter>(Lands(mSource / "lands.txt", mPictures));
	const std::string recipe = map.ToText(MapDesign::Areas) + "\n" + MapGround::Recipe(map, painter->lands, mPictures);
	auto paint = [&](const std::string &name, int left, int top, int width, int height, int cellSize) {
		std::string part = "ground";
		for (const int number : {left, top, width, height, cellSize})
			part += " " + std::to_string(number);
		auto make = [=, this, &map] {
			std::call_once(painter->isReady, [&] { painter->ground.emplace(map, painter->lands, mPictures); });
			return painter->ground->Paint(left, top, width, height, cellSize).ToFile();
		};
		mWork.push_back({part + "\n" + recipe, make, [this, name, place](std::string picture) {
							 mOutput.Add("ui_texture", name, AssetKind::Texture, std::move(picture), place);
						 }});
	};
	const std::string name = "ground_" + map.Name();
	const int width = map.Width() + 2 * margin, height = map.Height() + 2 * margin;
	paint(name, -margin, -margin, width, height, farCell);
	for (int top = 0; top < height; top += pieceCells)
		for (int left = 0; left < width; left += pieceCells)
			paint(BoardGround::PieceName(name, left / pieceCells, top / pieceCells), left - margin, top - margin,
				std::min(pieceCells, width - left), std::min(pieceCells, height - top), BoardGround::NearCell);
}

// All clips are read here, so that their errors are found even if no template uses them yet.
void Packing::PackClips()
{
	std::map<std::string, std::string, std::less<>> texts;
	for (const auto &file : FilesIn(mSource / "clips", ".clip"))
		texts[file.stem().string()] = ReadFile(file);
	AnimationClips::SetSource([texts](std::string_view name) {
		auto text = texts.find(name);
		return text == texts.end() ? std::nullopt : std::optional(text->second);
	});
	for (const auto &[name, text] : texts) {
		AnimationClips::Load(name);
		mOutput.AddToArchive(resources, "clips/" + name, AssetKind::Bytes, text, mSource / "clips");
	}
}

// Packs the behaviour trees. Those that name their creature are checked against its operations, the others only by
// their form.
void Packing::PackTrees()
{
	for (const auto &file : FilesIn(mSource / "trees", ".tree")) {
		const std::string text = ReadFile(file);
		BehaviourTree::FromText(file.string(), text, nullptr);
		mOutput.AddToArchive(resources, "trees/" + file.stem().string(), AssetKind::Bytes, text, file.string());
	}
}

void Packing::PackTemplates()
{
	mTemplates.ReadFolder(mSource / "resources", "");
	mTemplates.ReadFolder(mSource / "effects", "tank_effect");
	mTemplates.ReadFolder(mSource / "figures", "battle_tank");
	mTemplates.ReadFolder(mSource / "blocks", "blocks");
	mTemplates.ReadFolder(mSource / "ui", "ui");
	AddElementBlocks();
	mTemplates.Pack(mOutput);
	std::set<int> texts;
	const CsvTable &english = mTables.Languages().at("en");
	for (const auto &row : english.Rows())
		texts.insert(english.Number(row, "mID"));
	mTemplates.Check(texts);
	CheckBlocks();
}

// All that a map names must have a block: an area without one could never be opened, and an element would be missing.
// Each element of the table must have one, too, or it would lie unseen, except those that stand for a list of others.
void Packing::CheckBlocks() const
{
	std::set<int> blocks = {0};
	for (const Ref<Object> &object : mTemplates.ObjectsOf("blocks"))
		if (Ref<OrientedBlock> block = object->Get<OrientedBlock>())
			blocks.insert(block->m_blockID);
	for (const MapDesign &map : mMaps) {
		for (const auto &[layer, id, place] : map.Meanings()) {
			if (layer == MapDesign::Elements && !mTables.Has("Element", id))
				throw SourceError(place, "there is no element " + std::to_string(id));
			if (!blocks.contains(id))
				throw SourceError(place, (layer == MapDesign::Areas ? "the area " : "the element ") +
											 std::to_string(id) + " has no block in blocks/");
		}
	}
	constexpr int firstList = 10000, lastList = 10037;
	const CsvTable &elements = mTables.All().at("Element");
	for (const auto &row : elements.Rows()) {
		const int id = elements.Number(row, "mBlockID");
		if (!blocks.contains(elementId::KindOf(id)) && (id < firstList || id > lastList))
			throw SourceError(row.place, "the element has no picture: a texture element_" + std::to_string(id) +
											 " in pictures/, or a block of its own in blocks/");
	}
}

// Makes a block from each picture of an element that has none in blocks/, since nearly all blocks are alike.
void Packing::AddElementBlocks()
{
	constexpr std::string_view prefix = "element_";
	constexpr int cellSize = 128; // pixels
	const std::filesystem::path pattern = mSource / "blocks/element.pattern";
	for (const auto &picture : mPictures.Entries()) {
		if (!picture->IsTexture() || !picture->name.starts_with(prefix))
			continue;
		const std::string id = picture->name.substr(prefix.size());
		const int cells = std::max(1, picture->width / cellSize);
		if (mTemplates.Has(id))
			continue;
		mTemplates.AddByPattern(id, pattern,
			{{"id", id}, {"cells", std::to_string(cells)}, {"middle", std::to_string((cells - 1) / 2.0f)},
				{"bottom", std::to_string(cells - 0.5f)}, {"width", std::to_string(picture->width / float(cellSize))},
				{"height", std::to_string(picture->height / float(cellSize))}},
			"blocks");
	}
}
}

void Pack(const std::filesystem::path &source, const std::filesystem::path &output,
	const std::optional<std::string> &openFieldsOf)
{
	if (!std::filesystem::is_directory(source))
		throw SourceError(source.string(), "is no folder");
	Packing packing(source, output);
	packing.PackAll();
	packing.Write(output);
	if (openFieldsOf)
		packing.GetTemplates().PrintOpenFields(*openFieldsOf);
}

}
