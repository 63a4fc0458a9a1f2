#include "config/Currencies.h"
#include "engine/Gzip.h"
#include "engine/Text.h"
#include "garden/CreatureType.h"
#include "garden/SavedParts.h"
#include "net/FrameReader.h"
#include "server/Account.h"
#include "server/Board.h"
#include "server/MainTasks.h"

#include <algorithm>
#include <set>

// Answers to requests about boards, and the functions of Board.h. Each layer of a board is stored as the client sends
// it, and each list of its extra state by itself.

namespace {
// The layers of a board. The client saves Elements, Healing and Fog; the others stay as they were designed.
enum Layer { Land, Elements, Areas, FogByDesign, Healing, Fog, LayerCount };

// Returns the name under which a layer, or a list of the extra state, is stored.
std::string NameOf(int rule, int number)
{
	return std::to_string(rule) + " " + std::to_string(number);
}

// Where the store keeps the name of the player's garden, if it is not the usual one.
constexpr std::string_view Garden = "garden";

const MapDesign &DesignOf(const Request &request, int rule)
{
	if (const auto garden = rule == HomeMap ? request.store.Read(request.account, Garden) : std::nullopt) {
		if (!request.data.gardens.contains(*garden))
			throw Refusal(GSProto::en_ErrorCode_SYSERROR, "the garden " + *garden + " is gone");
		return request.data.gardens.at(*garden);
	}
	auto design = request.data.maps.find(rule);
	if (design == request.data.maps.end())
		throw Refusal(GSProto::en_ErrorCode_SYSERROR, "there is no map for the game rule " + std::to_string(rule));
	return design->second;
}

std::string DesignedLayer(const MapDesign &design, int layer)
{
	switch (layer) {
	case Land:
		return design.land;
	case Elements:
		return design.elements;
	case Areas:
		return design.areas;
	case FogByDesign:
		return design.fog;
	}
	return "";
}

GSProto::stPlayerDIYMap LoadLayer(const Request &request, int rule, int layer)
{
	auto saved = request.Load<GSProto::stPlayerDIYMap>(NameOf(rule, layer));
	if (saved.strMap.empty())
		saved.strMap = Gzip(DesignedLayer(DesignOf(request, rule), layer));
	if (layer == Elements)
		saved.mapAddtion.Make();
	return saved;
}

std::vector<RecordRef<GSProto::stTuvo>> FirstWorkers(const MapDesign &design)
{
	std::vector<RecordRef<GSProto::stTuvo>> workers;
	for (const MapDesign::Worker &worker : design.workers)
		workers.emplace_back(GSProto::stTuvo{.iBlockID = worker.element,
			.iUID = int(workers.size()) + 1,
			.fPosX = worker.x,
			.fPosZ = worker.z,
			.iCurEnergy = 1,
			.iEquippedHeroID = -1});
	return workers;
}

// Joins all lists of a board: encoded records that follow each other are decoded as a single one with all their fields.
std::string LoadLists(const Request &request, int rule)
{
	std::string lists = Encode(GSProto::stExternInfo{.iGameRule = rule}); // so that it is never empty
	for (const SavedPart &part : savedParts)
		if (part.copy)
			lists += Encode(LoadList(request, rule, part.list));
	return lists;
}

GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC BoardOf(const Request &request, int rule)
{
	const MapDesign &design = DesignOf(request, rule);
	GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC answer{.iGameRule = rule};
	for (int layer = 0; layer < LayerCount; layer++)
		answer.lstPlayerMap.push_back(LoadLayer(request, rule, layer));
	answer.strMapElement = Gzip(design.elements);
	answer.byCompressedExternInfo = LoadLists(request, rule);
	return answer;
}

void QueryBoard(Request &request)
{
	const int rule = request.message.csQueryPlayerDIYMap->iGameRule;
	if (rule == HomeMap)
		ReturnWhatTasksNeed(request);
	const GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC board = BoardOf(request, rule);
	request.Answer(&GSProto::SCMessage::scQueryPlayerDIYMap) = board;
}

// Saves a layer or a list. Refuses it when the board would then be too long for the one network frame in which it is
// sent back.
template <class Part>
int SaveIfItFits(Request &request, const Part &part, int rule, int number)
{
	constexpr std::size_t envelope = 20; // bytes around the board
	const std::string name = NameOf(rule, number);
	const Part before = request.Load<Part>(name);
	request.Save(part, name);
	if (Encode(BoardOf(request, rule)).size() + envelope <= LongestFrame)
		return GSProto::enCommonResult_OK;
	request.Save(before, name);
	return GSProto::enCommonResult_Fail;
}

// Refuses a layer that does not fit the map, as it would break the board when it is sent back.
void CheckLayer(std::string_view text, const MapDesign &design)
{
	auto rows = Split(text, '\n'), designedRows = Split(design.land, '\n');
	if (rows.size() != designedRows.size())
		throw FormatError("a layer of " + std::to_string(rows.size()) + " rows");
	std::size_t width = Split(designedRows[0], ',').size();
	for (const std::string &row : rows) {
		auto cells = Split(row, ',');
		if (cells.size() != width)
			throw FormatError("a layer with a row of " + std::to_string(cells.size()) + " cells");
		for (const std::string &cell : cells)
			if (ReadInt(cell) < 0)
				throw FormatError("a layer with the number " + cell);
	}
}

void SaveLayer(Request &request)
{
	const auto &sent = *request.message.csSavePlayerDIYMap;
	const GSProto::stPlayerDIYMap &layer = *sent.stPlayerMap;
	if (sent.iIndex != Elements && sent.iIndex != Healing && sent.iIndex != Fog)
		throw FormatError("layer " + std::to_string(sent.iIndex) + " is not the player's");
	CheckLayer(Gunzip(layer.strMap), DesignOf(request, layer.iGameRule));
	const int result = SaveIfItFits(request, layer, layer.iGameRule, sent.iIndex);
	auto &answer = request.Answer(&GSProto::SCMessage::scSavePlayerDIYMap);
	answer.iResult = result;
	answer.iIndex = sent.iIndex;
}

void SaveList(Request &request)
{
	const auto &sent = *request.message.csSsavePlayerdiymapExterninfo;
	const SavedPart part = FindSavedPart(&SavedPart::list, sent.eSaveType);
	if (!part.copy)
		throw FormatError("there is no list " + std::to_string(sent.eSaveType) + " in the extra state");
	GSProto::stExternInfo list; // only this list is taken, even if others came along
	part.copy(Decode<GSProto::stExternInfo>(Gunzip(sent.byExternBuf)), list);
	const int result = SaveIfItFits(request, list, sent.iGameRule, part.list);
	auto &answer = request.Answer(&GSProto::SCMessage::scSavePlayerdiymapExterninfo);
	answer.iResult = result;
	answer.eSaveType = sent.eSaveType;
	if (sent.iGameRule == HomeMap && part.list == GSProto::enSaveMapExternInfoType_ElementFlag)
		MoreMayBeReached(request);
}

// Saves the counters that the client has changed. They come as triples: the kind of thing (1, a counter), the number of
// the counter, and its value. The value -1 means that the client does not know it.
void ChangeCounters(Request &request)
{
	const std::string &text = request.message.csChangeCoreprop->strProp;
	std::vector<std::string> numbers = Split(text, '#');
	auto assets = request.Load<GSProto::AccountAssets>();
	const int before = assets.iArenaMoney;
	for (std::size_t i = 0; i + 2 < numbers.size(); i += 3) {
		int counter = ReadInt(numbers[i + 1]), value = ReadInt(numbers[i + 2]);
		const Currency *known = Currency::Of(counter);
		if (known && known->Has(Currency::IsUploaded) && value >= 0)
			assets.*known->account = value;
	}
	request.Save(assets);
	request.Answer(&GSProto::SCMessage::scChangeCoreprop).strProp = text;
	if (assets.iArenaMoney > before)
		MoreMayBeReached(request);
}

// Gives the player what a tapped block brings, if the server counts it, such as diamonds. The amount 0 in the table
// stands for the count of the block.
void UseBlock(Request &request)
{
	const auto &used = *request.message.csUseblockid;
	auto &answer = request.Answer(&GSProto::SCMessage::scUseblockid);
	answer.iBlockID = used.iBlockID;
	answer.iBlockX = used.iBlockX;
	answer.iBlockY = used.iBlockY;
	const QVGame::ElementItem *element = FindRow(request.data.elements, &QVGame::ElementItem::mBlockID, used.iBlockID);
	std::vector<std::string> award = Split(element ? element->mClickEffect : "", '#');
	if (award.size() != 3) {
		answer.iResult = GSProto::enCommonResult_Fail;
		return;
	}
	if (award[2] == "0")
		award[2] = std::to_string(used.iBlockIDValue);
	answer.strAward = award[0] + "#" + award[1] + "#" + award[2];
	auto assets = CurrentAssets(request);
	Give(assets, answer.strAward);
	request.Save(assets);
	answer.updateAssets = assets;
}

// The cells of a layer, row by row.
using Cells = std::vector<std::vector<std::string>>;

Cells ReadCells(const std::string &layer)
{
	Cells cells;
	for (const std::string &row : Split(layer, '\n'))
		cells.push_back(Split(row, ','));
	return cells;
}

Cells LoadElements(const Request &request)
{
	return ReadCells(Gunzip(LoadLayer(request, HomeMap, Elements).strMap));
}

void SaveElements(Request &request, const Cells &cells)
{
	std::string text;
	for (const auto &row : cells) {
		text += text.empty() ? "" : "\n";
		for (std::size_t x = 0; x < row.size(); x++)
			text += (x > 0 ? "," : "") + row[x];
	}
	request.Save(GSProto::stPlayerDIYMap{.strMap = Gzip(text), .iGameRule = HomeMap}, NameOf(HomeMap, Elements));
}

// The cells of the home whose clouds are gone.
class OpenCells {
public:
	explicit OpenCells(const Request &request)
		: mAreas(ReadCells(DesignOf(request, HomeMap).areas)),
		  mOpen(LoadList(request, HomeMap, GSProto::enSaveMapExternInfoType_UnlockFlag).lstUnlockFlag)
	{
	}
	bool Has(std::size_t x, std::size_t y) const
	{
		return y < mAreas.size() && x < mAreas[y].size() &&
			   std::ranges::count(mOpen, TryReadInt(mAreas[y][x]).value_or(0)) > 0;
	}

private:
	const Cells mAreas;
	const std::vector<int> mOpen;
};
}

GSProto::stExternInfo LoadList(const Request &request, int rule, int type)
{
	auto list = request.Load<GSProto::stExternInfo>(NameOf(rule, type));
	if (type == GSProto::enSaveMapExternInfoType_UnlockFlag && list.lstUnlockFlag.empty())
		list.lstUnlockFlag = DesignOf(request, rule).openAreas;
	if (type == GSProto::enSaveMapExternInfoType_Tuvo && list.lstTuvo.empty())
		list.lstTuvo = FirstWorkers(DesignOf(request, rule));
	return list;
}

bool HasItsGarden(const Request &request, std::string_view account)
{
	const auto garden = request.store.Read(account, Garden);
	return !garden || request.data.gardens.contains(*garden);
}

bool IsHomeChanged(const Request &request, std::string_view account)
{
	const std::string elements = GSProto::stPlayerDIYMap::Info().name + (" " + NameOf(HomeMap, Elements));
	return request.store.Read(account, elements).has_value();
}

int CountOnHome(const Request &request, const std::vector<int> &types)
{
	std::set<int> wanted;
	for (const auto &element : request.data.elements.mSzDataList)
		if (std::ranges::count(types, element->mTypeId))
			wanted.insert(element->mBlockID);
	const auto isWanted = [&](int element) { return wanted.contains(element); };
	int count = 0;
	for (const auto &row : LoadElements(request))
		count += std::ranges::count_if(row, isWanted, [](const std::string &cell) { return ReadInt(cell); });
	for (const auto &bubble : LoadList(request, HomeMap, GSProto::enSaveMapExternInfoType_Bubble).lstBubble)
		count += std::ranges::count_if(bubble->iBlockIDs, isWanted);
	return count;
}

void PutIntoBubble(Request &request, int element)
{
	constexpr float x = 12, z = 22; // the middle of the first view
	const int type = GSProto::enSaveMapExternInfoType_Bubble;
	auto list = LoadList(request, HomeMap, type);
	list.lstBubble.emplace_back(
		GSProto::stBubble{.iUID = element, .fPosX = x, .fPosZ = z, .iBlockIDs = {element}, .iType = eAI_ElementBubble});
	SaveIfItFits(request, list, HomeMap, type);
}

void ForgetBoard(Request &request, int rule)
{
	for (int layer = 0; layer < LayerCount; layer++)
		request.Save(GSProto::stPlayerDIYMap(), NameOf(rule, layer));
	for (const SavedPart &part : savedParts)
		if (part.copy)
			request.Save(GSProto::stExternInfo(), NameOf(rule, part.list));
}

void ChooseGarden(Request &request, const std::string &garden)
{
	request.store.Write(request.account, Garden, garden);
}

void OpenAreas(Request &request, const std::vector<int> &areas)
{
	auto list = LoadList(request, HomeMap, GSProto::enSaveMapExternInfoType_UnlockFlag);
	list.lstUnlockFlag.insert(list.lstUnlockFlag.end(), areas.begin(), areas.end());
	request.Save(list, NameOf(HomeMap, GSProto::enSaveMapExternInfoType_UnlockFlag));
}

void PutTogether(Request &request, int part, int whole)
{
	Cells board = ReadCells(DesignOf(request, HomeMap).elements);
	std::string put = std::to_string(whole);
	for (auto &row : board)
		for (std::string &cell : row)
			if (cell == std::to_string(part))
				cell = std::exchange(put, "0");
	SaveElements(request, board);
}

void TakeFromOpenLand(Request &request, int element)
{
	const OpenCells open(request);
	Cells board = LoadElements(request);
	for (std::size_t y = 0; y < board.size(); y++)
		for (std::size_t x = 0; x < board[y].size(); x++)
			if (board[y][x] == std::to_string(element) && open.Has(x, y))
				board[y][x] = "0";
	SaveElements(request, board);
}

void PutOnOpenLand(Request &request, std::vector<int> elements)
{
	std::ranges::stable_partition(elements, [&](int id) {
		const auto *element = FindRow(request.data.elements, &QVGame::ElementItem::mBlockID, id);
		return element && element->mBlockCost != 0;
	});
	const OpenCells open(request);
	const Cells land = ReadCells(DesignOf(request, HomeMap).land);
	Cells board = LoadElements(request);
	const auto isFree = [&](std::size_t x, std::size_t y) {
		return y < board.size() && x < board[y].size() && board[y][x] == "0" && land[y][x] == "0" && open.Has(x, y);
	};
	const auto hasRoom = [&](std::size_t x, std::size_t y) {
		for (std::size_t i = 0; i < 9; i++)
			if (!isFree(x + i % 3 - 1, y + i / 3 - 1))
				return false;
		return true;
	};
	auto next = elements.begin();
	for (bool isClose : {false, true})
		for (std::size_t y = 0; y < board.size(); y++)
			for (std::size_t x = 0; x < board[y].size() && next != elements.end(); x++)
				if (isClose ? isFree(x, y) : hasRoom(x, y))
					board[y][x] = std::to_string(*next++);
	SaveElements(request, board);
}

const std::vector<AnswerRule> boardAnswers = {
	{GSProto::CMD_QUERY_PLAYER_DIY_MAP, QueryBoard},
	{GSProto::CMD_SAVE_PLAYER_DIY_MAP, SaveLayer},
	{GSProto::CMD_SAVE_PLAYER_DIY_MAP_EXTERNINFO, SaveList},
	{GSProto::CMD_CHANGE_COREPROP, ChangeCounters},
	{GSProto::CMD_USEBLOCKID, UseBlock},
};
