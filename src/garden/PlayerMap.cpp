#include "garden/PlayerMap.h"

#include "core/ZipHelper.h"
#include "engine/FormatError.h"
#include "engine/Random.h"
#include "garden/CreatureType.h"
#include "garden/LayerText.h"
#include "garden/SavedParts.h"
#include "garden/rules/ElementId.h"
#include "net/FrameReader.h"
#include "records/gs_board.h"
#include "records/gs_message.h"

#include <algorithm>
#include <cmath>
#include <limits>

using namespace GSProto;

namespace {
// The layers of a map, as the server numbers them.
enum Layer { GroundLayer, ElementLayer, AreaLayer, FogByDesign, HealingLayer, FogLayer, LayerCount };
constexpr int MostHealing = 1'000'000; // no land asks for so much

void CheckNumbers(const LayerGrid &grid, int layer)
{
	const int most = layer == HealingLayer ? MostHealing : std::numeric_limits<int>::max();
	for (int number : grid.cells)
		if (number < 0 || number > most)
			throw FormatError("layer " + std::to_string(layer) + " holds " + std::to_string(number));
}

// An element may have been removed from the game since; it keeps its cell, unseen. But when most elements are unknown,
// the garden is damaged.
void CheckElements(const LayerGrid &saved, const ElementBook &book)
{
	const auto isElement = [](int id) { return id >= elementId::FirstElement; };
	const auto isUnknown = [&](int id) { return isElement(id) && !book.Find(elementId::KindOf(id)); };
	const auto all = std::ranges::count_if(saved.cells, isElement);
	if (const auto unknown = std::ranges::count_if(saved.cells, isUnknown); unknown > all / 2)
		throw FormatError(std::to_string(unknown) + " of " + std::to_string(all) + " elements are unknown");
}

// A damaged position may be far away, or no number at all. Nobody would find the bubble there, and the camera would get
// lost on its way to it.
void BringBack(stBubble &bubble, int middle)
{
	constexpr float Far = 1000;
	if (!(std::hypot(bubble.fPosX, bubble.fPosZ) < Far))
		bubble.fPosX = bubble.fPosZ = middle;
}
}

PlayerMap::PlayerMap(eMapMode mode, int activityId, const CMD_QUERY_PLAYER_DIY_MAP_SC &answer, const ElementBook &book)
	: mLists(stExternInfo()), mode(mode), activityId(activityId), board(mapKinds[mode].size, mapKinds[mode].size, book),
	  lists(*mLists), openAreas(lists.lstUnlockFlag), bubbles(lists.lstBubble), tuvos(lists.lstTuvo)
{
	const int size = mapKinds[mode].size;
	std::vector<LayerGrid> layers;
	for (const auto &layer : answer.lstPlayerMap)
		layers.push_back(UnpackLayer(layer->strMap, size, size));
	// Healing and fog may be missing, for older maps have neither. Without the others the board would look as on the
	// first day, and the next move would overwrite the player's garden with that.
	if (layers.size() <= AreaLayer || layers[GroundLayer].cells.empty() || layers[ElementLayer].cells.empty() ||
		layers[AreaLayer].cells.empty())
		throw FormatError("layers are missing");
	// Whoever has played at home has found some elements, and these come in the same part as the opened areas. So for a
	// home map that was played on, that part cannot be empty.
	const bool hasAreas = std::ranges::any_of(layers[AreaLayer].cells, [](int area) { return area > 0; });
	mDesign = UnpackLayer(answer.strMapElement, size, size).cells;
	const bool isPlayedOn =
		(!mDesign.empty() && layers[ElementLayer].cells != mDesign) ||
		(layers.size() > FogLayer && (!layers[HealingLayer].cells.empty() || !layers[FogLayer].cells.empty()));
	if (mode == eMM_MainGame && hasAreas && isPlayedOn && answer.byCompressedExternInfo.empty())
		throw FormatError("what the player has opened is missing");
	for (int layer = ElementLayer; layer < int(layers.size()); layer++)
		CheckNumbers(layers[layer], layer);
	CheckElements(layers[ElementLayer], book);
	const auto extra = Decode<stExternInfo>(answer.byCompressedExternInfo);
	for (const SavedPart &part : savedParts)
		if (part.copy && !part.IsOfPlayer())
			part.copy(extra, *mLists);
	for (const auto &bubble : bubbles)
		BringBack(*bubble, size / 2);

	mOtherLength = Encode(answer).size() - Encode(*answer.lstPlayerMap[ElementLayer]).size() -
				   Encode(stExternInfo{.lstBubble = bubbles}).size();
	ReadLand(layers, book);
	ReadElements(layers[ElementLayer]);
	if (const auto &addtion = answer.lstPlayerMap[ElementLayer]->mapAddtion)
		ReadAddtion(*addtion);

	// When land opens, the elements on it become the player's, so they are saved, too.
	board.onChange = timers.onChange = [this] { Change(SaveMapFlags::TileLayer1); };
	board.GetLand().onChange = [this](int kind) { Change(kind | SaveMapFlags::TileLayer1); };
}

stExternInfo &PlayerMap::Change(int kinds)
{
	onChange.Raise(kinds);
	return *mLists;
}

PlayerMap::Outputs PlayerMap::OutputsOf(PieceId piece) const
{
	const auto found = mOutputs.find(piece);
	return found == mOutputs.end() ? Outputs() : found->second;
}

void PlayerMap::SetOutputs(PieceId piece, const Outputs &outputs)
{
	if (outputs.index < int(outputs.elements.size()))
		mOutputs[piece] = outputs;
	else
		mOutputs.erase(piece);
	Change(SaveMapFlags::TileLayer1);
}

// Also has the elements and the fog saved: in an open area they are no longer read from the server's design.
void PlayerMap::OpenArea(int area)
{
	board.GetLand().UnlockArea(area);
	Change(SaveMapFlags::UnlockFlag | SaveMapFlags::TileLayer1 | SaveMapFlags::TileLayer5)
		.lstUnlockFlag.push_back(area);
}

void PlayerMap::SendHealing(int points)
{
	mHealing += points;
	Change(SaveMapFlags::TileLayer4 | SaveMapFlags::TileLayer1);
}

void PlayerMap::ReadLand(const std::vector<LayerGrid> &layers, const ElementBook &book)
{
	const bool hasOwn = layers.size() > FogLayer; // older maps have neither fog nor healing
	Land &land = board.GetLand();
	auto read = [](const LayerGrid &layer, Cell cell) { return layer.cells.empty() ? 0 : layer.At(cell.x, cell.y); };
	for (Cell cell; cell.y < land.Height(); cell.y++) {
		for (cell.x = 0; cell.x < land.Width(); cell.x++) {
			Land::Patch patch{.area = read(layers[AreaLayer], cell)};
			const bool isLocked = patch.area > 0 && std::ranges::find(openAreas, patch.area) == openAreas.end();
			if (isLocked)
				land.LockArea(patch.area);
			const int ground = read(layers[GroundLayer], cell);
			patch.requiredHealth = ground == 0 ? 0 : book.RequiredHealth(ground);
			if (hasOwn) {
				patch.health = read(layers[HealingLayer], cell);
				const int designed = read(layers[FogByDesign], cell);
				patch.fog = layers[FogLayer].cells.empty() ? designed : read(layers[FogLayer], cell);
				// Where nobody has been yet, plain fog is as it was designed; fog that is for sale stays as it is.
				if (isLocked && designed <= 1 && !layers[FogByDesign].cells.empty())
					patch.fog = designed;
			}
			land.Set(cell, patch);
		}
	}
}

// On closed ground the elements are those of the design, whatever was saved there. The player's own are never lost:
// what has no room any more, because it has become larger or something else stands there now, waits in a bubble.
void PlayerMap::ReadElements(const LayerGrid &saved)
{
	const Land &land = board.GetLand();
	for (Cell cell; cell.y < land.Height(); cell.y++) {
		for (cell.x = 0; cell.x < land.Width(); cell.x++) {
			const bool isClosed = !land.IsUnlocked(cell) || !land.IsHealed(cell) || !land.IsClear(cell);
			const bool isDesigned = !mDesign.empty() && isClosed;
			const int element = isDesigned ? DesignedAt(cell) : saved.At(cell.x, cell.y);
			if (element < elementId::FirstElement)
				continue;
			if ((land.IsUsable(board.AreaOf(element, cell)) && board.Place(element, cell)) || isDesigned)
				continue;
			KeepInBubble(element);
			isRearranged = true;
		}
	}
}

int PlayerMap::DesignedAt(Cell cell) const
{
	const Land &land = board.GetLand();
	return mDesign.empty() || !land.Contains(cell) ? 0 : mDesign[cell.y * land.Width() + cell.x];
}

void PlayerMap::ReadAddtion(const stMapAddtion &addtion)
{
	for (const auto &info : addtion.lstClickGetListInfo)
		if (const PieceId piece = board.AnchoredAt({info->x, info->y}))
			mOutputs[piece] = {info->OutputList, std::max(0, info->Index)};
	if (addtion.stProgressRecord)
		isRearranged |= timers.Load(addtion.stProgressRecord->lstProgress);
}

void PlayerMap::KeepInBubble(int element)
{
	const auto bubble = std::ranges::find(
		Change(SaveMapFlags::Bubble).lstBubble, eAI_ElementBubble, [](const auto &bubble) { return bubble->iType; });
	stBubble &free = bubble == bubbles.end() ? AddBubble(eAI_ElementBubble, Vec2(mapKinds[mode].size / 2)) : **bubble;
	free.iBlockIDs.push_back(element);
}

stBubble &PlayerMap::AddBubble(int kind, Vec2 place)
{
	int number = 0;
	do
		number = RandomInt(1, std::numeric_limits<int>::max());
	while (std::ranges::count(bubbles, number, [](const auto &bubble) { return bubble->iUID; }));
	return *Change(SaveMapFlags::Bubble)
				.lstBubble.emplace_back(stBubble{.iUID = number, .fPosX = place.x, .fPosZ = place.y, .iType = kind});
}

bool PlayerMap::HeroEquipTuvo(int tuvoUid, int heroUid)
{
	const auto tuvo = std::ranges::find(tuvos, tuvoUid, [](const auto &tuvo) { return tuvo->iUID; });
	if (tuvo == tuvos.end() || (*tuvo)->iEquippedHeroID > 0)
		return false;
	Change(SaveMapFlags::Tuvo);
	(*tuvo)->iEquippedHeroID = heroUid;
	return true;
}

bool PlayerMap::HeroUnquipTuvo(int tuvoUid)
{
	const auto tuvo = std::ranges::find(tuvos, tuvoUid, [](const auto &tuvo) { return tuvo->iUID; });
	if (tuvo == tuvos.end())
		return false;
	(*tuvo)->iEquippedHeroID = -1;
	Change(SaveMapFlags::Tuvo);
	return true;
}

stMapAddtion PlayerMap::GetMapAddtion()
{
	std::erase_if(mOutputs, [this](const auto &entry) { return !board.Find(entry.first); });
	stMapAddtion addtion{.stProgressRecord = timers.GetProgressList()};
	for (const auto &[piece, output] : mOutputs) {
		const Cell cell = board.Find(piece)->area.anchor;
		addtion.lstClickGetListInfo.emplace_back(
			stClickGetListInfo{.x = cell.x, .y = cell.y, .OutputList = output.elements, .Index = output.index});
	}
	return addtion;
}

namespace {
constexpr std::size_t LongestSave = 20'000; // bytes; with the other layers it must fit the answer that brings it back
constexpr int EnergyClock = 3;

// Leaves out countdowns if the save is too large, because the elements matter more. The newest ones are left out first:
// they will start again, and lose the least time.
void LeaveOutClocks(stPlayerDIYMap &save)
{
	std::size_t size = Encode(save).size();
	if (size <= LongestSave)
		return;
	auto &clocks = save.mapAddtion->stProgressRecord->lstProgress;
	std::ranges::stable_sort(
		clocks, {}, [](const auto &clock) { return std::pair(clock->iType != EnergyClock, clock->iStartTimeMS); });
	for (; size > LongestSave && !clocks.empty(); clocks.pop_back())
		size -= Encode(*clocks.back()).size() + 2;
}
}

LayerGrid PlayerMap::LayerOf(int kind) const
{
	Land land = board.GetLand(); // as it will be when the healing on its way has arrived
	land.onChange = {};
	land.HealNext(mHealing);
	LayerGrid layer{land.Width(), land.Height(), std::vector<int>(land.Width() * land.Height())};
	for (Cell cell; cell.y < land.Height(); cell.y++) {
		for (cell.x = 0; cell.x < land.Width(); cell.x++) {
			int &value = layer.At(cell.x, cell.y);
			if (kind == SaveMapFlags::TileLayer4)
				value = land.At(cell).health;
			else if (kind == SaveMapFlags::TileLayer5)
				value = land.At(cell).fog;
			else if (const PieceId piece = board.AnchoredAt(cell))
				value = board.Find(piece)->element;
		}
	}
	return layer;
}

std::string PlayerMap::GetCurDiyMapString() const
{
	return EncodeMapInfoToString(LayerOf(SaveMapFlags::TileLayer1));
}

stPlayerDIYMap PlayerMap::LayerSave(int kind)
{
	stPlayerDIYMap save{.strMap = PackLayer(LayerOf(kind)), .iGameRule = GameRuleOf(mode)};
	if (kind == SaveMapFlags::TileLayer1) {
		save.mapAddtion = GetMapAddtion();
		LeaveOutClocks(save);
	}
	return save;
}

PlayerMap::Room PlayerMap::RoomFor(const CSMessage &elements) const
{
	constexpr std::size_t Tight = 26'000; // leaves room for about 250 bubbles
	const std::size_t length = mOtherLength + Encode(*elements.csSavePlayerDIYMap->stPlayerMap).size() +
							   Encode(stExternInfo{.lstBubble = bubbles}).size();
	return length > LongestFrame - 100 ? Room::None : length > Tight ? Room::Little : Room::Enough;
}

CSMessage PlayerMap::SaveOf(int kind)
{
	const SavedPart part = FindSavedPart(&SavedPart::kind, kind);
	if (part.layer >= 0)
		return {.iCmd = CMD_SAVE_PLAYER_DIY_MAP,
			.csSavePlayerDIYMap = CMD_SAVE_PLAYER_DIY_MAP_CS{.iIndex = part.layer, .stPlayerMap = LayerSave(kind)}};
	stExternInfo state;
	part.copy(lists, state);
	return ExtraStateSave(part.list, mode, state);
}

void PutSave(const CSMessage &save, CMD_QUERY_PLAYER_DIY_MAP_SC &answer)
{
	if (const auto &layer = save.csSavePlayerDIYMap) {
		if (layer->iIndex >= 0 && layer->iIndex < int(answer.lstPlayerMap.size()))
			answer.lstPlayerMap[layer->iIndex] = layer->stPlayerMap;
		return;
	}
	const auto saved = Decode<stExternInfo>(ZipHelper::Decompress(save.csSsavePlayerdiymapExterninfo->byExternBuf));
	auto state = Decode<stExternInfo>(answer.byCompressedExternInfo);
	if (const auto copy = FindSavedPart(&SavedPart::list, save.csSsavePlayerdiymapExterninfo->eSaveType).copy)
		copy(saved, state);
	answer.byCompressedExternInfo = Encode(state);
}

CSMessage ExtraStateSave(int type, eMapMode mode, const stExternInfo &state)
{
	return {.iCmd = CMD_SAVE_PLAYER_DIY_MAP_EXTERNINFO,
		.csSsavePlayerdiymapExterninfo = CMD_SAVE_PLAYER_DIY_MAP_EXTERNINFO_CS{
			.eSaveType = type, .byExternBuf = ZipHelper::Compress(Encode(state)), .iGameRule = GameRuleOf(mode)}};
}
