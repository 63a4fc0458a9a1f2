#include "packer/Packer.h"

#include "board/BoardGround.h"
#include "board/rules/ElementId.h"
#include "engine/Component.h"
#include "engine/motion/AnimationClip.h"
#include "engine/trees/BehaviourTree.h"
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

	std::filesystem::path mSource;
	Workshop mWorkshop;
	PictureBook mPictures;
	SoundBook mSounds;
	Tables mTables;
	std::vector<MapDesign> mMaps;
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

	PackTextures();
	PackSprites();
	PackSounds();
	mTables.Check(Names());
	PackTables();
	for (const auto &file : FilesIn(mSource / "maps", ".txt"))
		PackMap(file);
	PackClips();
	PackTrees();
	PackTemplates();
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
	const auto &entries = mPictures.Entries();
	std::vector<std::string> recipes, textures(entries.size());
	for (const auto &entry : entries)
		recipes.push_back((entry->IsSprite() ? "icon\n" : "texture\n") + mPictures.Recipe(*entry));
	ForEachAtOnce(entries.size(), [&](int i) {
		// Icons are drawn as finely as their sprites.
		const int scale = entries[i]->IsSprite() ? spriteScale : 1;
		if (entries[i]->IsTexture())
			textures[i] = mWorkshop.Make(recipes[i], [&] { return mPictures.Draw(*entries[i], scale).ToFile(); });
	});
	const std::string early = (mSource / "pictures/resources").string();
	for (std::size_t i = 0; i < entries.size(); i++) {
		if (!entries[i]->IsTexture())
			continue;
		if (entries[i]->place.starts_with(early))
			mOutput.AddToArchive(resources, entries[i]->name, AssetKind::Texture, textures[i], entries[i]->place);
		else
			mOutput.Add("ui_texture", entries[i]->name, AssetKind::Texture, textures[i], entries[i]->place);
	}
}

// All sprites lie on one texture, so that a screen full of them is drawn at once.
void Packing::PackSprites()
{
	std::vector<NamedPicture> sprites;
	std::string recipe = "sprites\n";
	for (const auto &entry : mPictures.Entries()) {
		if (!entry->IsSprite())
			continue;
		recipe += entry->name + "\n" + mPictures.Recipe(*entry);
		sprites.push_back({entry->name, {}, entry->left * spriteScale, entry->right * spriteScale,
			entry->top * spriteScale, entry->bottom * spriteScale});
	}
	const std::string textureName = "SpriteSheet";
	std::string made = mWorkshop.Make(recipe, [&] {
		ForEachAtOnce(
			sprites.size(), [&](int i) { sprites[i].picture = mPictures.Draw(sprites[i].name, spriteScale); });
		SpriteAtlas atlas{textureName, spriteScale, {}};
		std::string sheet = LayOnShelves(sprites, atlas).ToWebp();
		return atlas.ToText() + "\n" + sheet;
	});
	const std::size_t end = made.find("\n\n") + 1;
	const std::string place = (mSource / "pictures").string();
	mOutput.AddToArchive(resources, "Sprites", AssetKind::Atlas, made.substr(0, end), place);
	mOutput.AddToArchive(resources, textureName, AssetKind::Texture, made.substr(end + 1), place);
}

// The program asks for all of them in the bundle "sound", also for those that are there before it.
void Packing::PackSounds()
{
	const auto &entries = mSounds.Entries();
	std::vector<std::string> clips(entries.size());
	ForEachAtOnce(entries.size(), [&](int i) {
		clips[i] = mWorkshop.Make("clip\n" + mSounds.Recipe(*entries[i]), [&] { return mSounds.Play(*entries[i]); });
	});
	const std::string early = (mSource / "sounds/resources").string();
	for (std::size_t i = 0; i < entries.size(); i++) {
		if (entries[i]->place.starts_with(early))
			mOutput.AddToArchive(resources, entries[i]->name, AssetKind::Clip, clips[i], entries[i]->place);
		mOutput.Add("sound", entries[i]->name, AssetKind::Clip, clips[i], entries[i]->place);
	}
}

// Languages and texts are also there before any bundle, for the first screen.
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
	for (const MapDesign::Meaning &meaning : map.Meanings())
		if (meaning.layer == MapDesign::Elements && !mTables.Has("Element", meaning.id))
			throw SourceError(meaning.place, "there is no element " + std::to_string(meaning.id));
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

// Once from afar, and in fine pieces for those who look closely.
void Packing::PackGround(const MapDesign &map, const std::string &place)
{
	constexpr int farCell = 64, pieceCells = BoardGround::PieceCells; // pixels, cells
	const Lands lands(mSource / "lands.txt", mPictures);
	const std::string recipe = map.ToText(MapDesign::Areas) + "\n" + MapGround::Recipe(map, lands, mPictures);
	std::optional<MapGround> ground; // is only worked out when something has changed
	auto add = [&](const std::string &name, int left, int top, int width, int height, int cellSize) {
		const std::string picture = mWorkshop.Make(name + "\n" + recipe, [&] {
			if (!ground)
				ground.emplace(map, lands, mPictures);
			return ground->Paint(left, top, width, height, cellSize).ToFile();
		});
		mOutput.Add("ui_texture", name, AssetKind::Texture, picture, place);
	};
	const std::string name = "ground_" + map.Name();
	add(name, 0, 0, map.Width(), map.Height(), farCell);
	for (int top = 0; top < map.Height(); top += pieceCells)
		for (int left = 0; left < map.Width(); left += pieceCells)
			add(BoardGround::PieceName(name, left / pieceCells, top / pieceCells), left, top,
				std::min(pieceCells, map.Width() - left), std::min(pieceCells, map.Height() - top),
				BoardGround::NearCell);
}

// All are read here, so that what is wrong in them is named even before a template uses them.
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

// Those that name their creature are checked against its operations, the others by their form.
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

// What a map names must have a block, or it could never be opened and nothing would stand there. So must each element,
// or it would lie on the board unseen; only those that stand for a list of others never lie there themselves.
void Packing::CheckBlocks() const
{
	std::set<int> blocks = {0};
	for (const Ref<Object> &object : mTemplates.ObjectsOf("blocks"))
		if (Ref<OrientedBlock> block = object->Get<OrientedBlock>())
			blocks.insert(block->m_blockID);
	for (const MapDesign &map : mMaps)
		for (const auto &[layer, id, place] : map.Meanings())
			if (!blocks.contains(id))
				throw SourceError(place, (layer == MapDesign::Areas ? "the area " : "the element ") +
											 std::to_string(id) + " has no block in blocks/");
	constexpr int firstList = 10000, lastList = 10037;
	const CsvTable &elements = mTables.All().at("Element");
	for (const auto &row : elements.Rows()) {
		const int id = elements.Number(row, "mBlockID");
		if (!blocks.contains(elementId::KindOf(id)) && (id < firstList || id > lastList))
			throw SourceError(row.place, "the element has no picture: a texture element_" + std::to_string(id) +
											 " in pictures/, or a block of its own in blocks/");
	}
}

// Every picture of an element makes a block, since nearly all of them are alike.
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
