#include "kit/Backgrounds.h"

#include "engine/DrawContext.h"
#include "engine/Log.h"
#include "engine/World.h"
#include "kit/BlockMap.h"
#include "kit/MapChunk.h"

#include <algorithm>

DESCRIBE(BackgroundEntry, tiling)

// Returns the area of a cell in the plane of the picture. This plane is turned by 180 degrees, as the blocks are, so
// its x runs against the map's.
Rect BackgroundEntry::AreaOf(const MapCell &cell) const
{
	const bool isUp = mMap->growthAxis == GrowthAxis::Up;
	const Vec3 middle = mMap->GetMathematicalPosition(cell + mMap->Added());
	const Vec2 place{-middle.x, isUp ? middle.y : -middle.z};
	const Vec2 half = Vec2(mMap->tileScale.x, isUp ? mMap->tileScale.y : mMap->tileScale.z) / 2.0f;
	return {place.x - half.x, place.y - half.y, place.x + half.x, place.y + half.y};
}

Rect BackgroundEntry::LocalArea() const
{
	Rect area;
	for (const BackgroundMesh::Quad &quad : Mesh().quads)
		area = Around(area, quad.area);
	return area;
}

const BackgroundMesh &BackgroundEntry::Mesh() const
{
	if (mMesh)
		return *mMesh;
	mMesh = {.name = GetObject().Name()};
	for (const MapCell &cell : backgroundElements) {
		Vec2 start = Vec2(cell.x, -cell.y) * tiling;
		start -= glm::floor(start);
		mMesh->quads.push_back({AreaOf(cell), {start.x, start.y, start.x + tiling.x, start.y + tiling.y}});
	}
	return *mMesh;
}

void BackgroundEntry::OnDraw(const DrawContext &context)
{
	const DrawOrder order = context.OrderOf(GetObject(), sortingOrder);
	const Placement plane = context.Standing(GetObject());
	const Brush brush = BrushIn(context);
	for (const BackgroundMesh::Quad &quad : Mesh().quads)
		context.list.Add(order, plane, quad.area, material.texture, brush, quad.part);
}

void Backgrounds::AddBackground(const Material &material)
{
	const std::string &name = material.texture.Name();
	if (HasBackgroundEntryFor(name)) {
		LogWarning("Background already exists!");
		return;
	}
	const bool isUp = mMap.growthAxis == GrowthAxis::Up;
	Object &object = NewObject(name);
	object.SetLayer(mMap.GetObject().GetLayer());
	object.SetParent(mMap.GetObject());
	object.SetLocalPosition(isUp ? Vec3(0, 0, -mMap.tileScale.z / 2) : Vec3(0, -mMap.tileScale.y / 2, 0));
	object.SetLocalAngles({isUp ? 0 : 90, 180, 0});
	auto &entry = object.Add<BackgroundEntry>();
	entry.material = material;
	entry.mMap = mMap;
	mEntries.emplace_back(entry);
}

void Backgrounds::RemoveBackground()
{
	for (const Ref<BackgroundEntry> &entry : mEntries)
		DestroyNow(Ref<Object>(entry->GetObject()));
	mEntries.clear();
}

void Backgrounds::RemoveBackground(std::string_view name)
{
	const Ref<BackgroundEntry> entry = GetBackgroundEntryForName(name);
	if (!entry)
		return;
	std::erase(mEntries, entry);
	DestroyNow(Ref<Object>(entry->GetObject()));
}

Ref<BackgroundEntry> Backgrounds::GetBackgroundEntryForName(std::string_view name) const
{
	const auto entry = std::ranges::find(mEntries, name, [](const auto &known) { return known->GetObject().Name(); });
	return entry == mEntries.end() ? nullptr : *entry;
}

Ref<BackgroundEntry> Backgrounds::GetBackgroundEntryFor(const MapCell &cell) const
{
	const MapCell original = cell - mMap.Added();
	const auto entry =
		std::ranges::find_if(mEntries, [&](const auto &known) { return known->backgroundElements.contains(original); });
	return entry == mEntries.end() ? nullptr : *entry;
}

bool Backgrounds::IsBackgroundEmpty(std::string_view name) const
{
	const Ref<BackgroundEntry> entry = GetBackgroundEntryForName(name);
	return entry && entry->IsEmpty();
}

void Backgrounds::SetBackgroundMaterial(const Material &material)
{
	const Ref<BackgroundEntry> entry = GetBackgroundEntryForName(material.texture.Name());
	if (!entry) {
		LogWarning("No background to which to set a material.");
		return;
	}
	entry->material = material;
	entry->mMesh.reset();
}

Ref<BackgroundEntry> Backgrounds::EntryWithMesh(std::string_view name) const
{
	const Ref<BackgroundEntry> entry = GetBackgroundEntryForName(name);
	if (!entry)
		LogWarning("No background entry for: " + std::string(name));
	return entry;
}

const BackgroundMesh *Backgrounds::GetBackgroundMesh(std::string_view name) const
{
	const Ref<BackgroundEntry> entry = EntryWithMesh(name);
	return entry ? &entry->Mesh() : nullptr;
}

void Backgrounds::SetBackgroundMesh(BackgroundMesh mesh, std::string_view name)
{
	const Ref<BackgroundEntry> entry = EntryWithMesh(name);
	if (!entry)
		return;
	entry->GetObject().SetName(mesh.name);
	entry->mMesh = std::move(mesh);
}

void Backgrounds::AddEntryToBackground(const std::vector<MapCell> &cells, std::string_view name)
{
	const Ref<BackgroundEntry> entry = GetBackgroundEntryForName(name);
	if (!entry) {
		LogWarning("No background exists for: " + std::string(name));
		return;
	}
	for (const MapCell &cell : cells) {
		RemoveFromBackground(cell);
		entry->backgroundElements.insert(cell - mMap.Added());
	}
	entry->mMesh.reset();
}

void Backgrounds::AddToBackground(std::vector<MapCell> cells, std::string_view name)
{
	std::erase_if(cells, [this](const MapCell &cell) { return cell.depth != backgroundDepth; });
	AddEntryToBackground(cells, name);
}

Ref<BackgroundEntry> Backgrounds::RemoveFromBackground(const MapCell &cell)
{
	const Ref<BackgroundEntry> entry = GetBackgroundEntryFor(cell);
	if (entry) {
		entry->backgroundElements.erase(cell - mMap.Added());
		entry->mMesh.reset();
	}
	return entry;
}

std::vector<MapCell> Backgrounds::GetSurroundingCoordinates(const MapCell &cell) const
{
	std::vector<MapCell> around;
	if (cell.depth != backgroundDepth)
		return around;
	for (int x = cell.x - 1; x <= cell.x + 1; x++)
		for (int y = cell.y - 1; y <= cell.y + 1; y++) {
			const MapCell other{x, y, cell.depth};
			const Ref<MapChunk> chunk = mMap.GetChunkForBlockCoordinate(other);
			if (other != cell && mMap.IsWithinMapBounds(other) && chunk && chunk->Editor_IsInitialized())
				around.push_back(other);
		}
	return around;
}

void Backgrounds::BumpInts(int margin, std::vector<int> &numbers)
{
	for (int &number : numbers)
		number -= number >= margin;
}
