#include "board/UnsavedMap.h"

#include "board/PlayerLists.h"
#include "core/ServerClock.h"
#include "garden/BoardCounters.h"
#include "garden/PlayerMap.h"
#include "garden/SavedParts.h"
#include "model/ActivityManager.h"
#include "records/gs_board.h"
#include "records/gs_login.h"
#include "records/gs_message.h"
#include "records/kept_unsaved.h"

#include <algorithm>

using namespace GSProto;

namespace {
// Returns the request that saves one kind of the player's own data. The server keeps them with the home map, whichever
// map is open.
CSMessage SaveOfPlayer(int kind)
{
	if (kind == SaveMapFlags::Counters)
		return {.iCmd = CMD_CHANGE_COREPROP,
			.csChangeCoreprop = CMD_CHANGE_COREPROP_CS{.strProp = BoardCounters::GetInstance().ToText()}};
	return std::ranges::find(PlayerList::All(), kind, &PlayerList::kind)->save();
}

// Returns the server's number of the map that a request saves.
int RuleOf(const CSMessage &save)
{
	if (save.csSavePlayerDIYMap && save.csSavePlayerDIYMap->stPlayerMap)
		return save.csSavePlayerDIYMap->stPlayerMap->iGameRule;
	return save.csSsavePlayerdiymapExterninfo ? save.csSsavePlayerdiymapExterninfo->iGameRule : 0;
}
}

// When a festival's map ends, by the server's clock in seconds; 0 for the other maps, which are always there.
std::int64_t UnsavedMap::EndOf(eMapMode mode, int activityId)
{
	const ActivityState *festival = ActivityManager::GetInstance().GetActivityState(activityId);
	return mode == eMM_ActivityMap && festival ? festival->m_EndTime : 0;
}

bool UnsavedMap::IsOver() const
{
	return mode == eMM_ActivityMap && ServerClock::GetServerTimeS() >= until;
}

CSMessage UnsavedMap::SaveOf(int kind) const
{
	if (const auto request = requests.find(kind); request != requests.end())
		return Decode<CSMessage>(request->second);
	return kind & SaveMapFlags::OfPlayer ? SaveOfPlayer(kind) : map->SaveOf(kind);
}

void UnsavedMap::PutInto(CMD_QUERY_PLAYER_DIY_MAP_SC &answer, int kinds) const
{
	for (const SavedPart &part : savedParts)
		if (saves.Unsaved() & kinds & part.kind & ~SaveMapFlags::Counters)
			PutSave(SaveOf(part.kind), answer);
}

void UnsavedMap::Note(Kept::Unsaved &page) const
{
	const int kinds = saves.Unsaved() ? saves.Unconfirmed() & ~SaveMapFlags::Counters : 0;
	for (const SavedPart &part : savedParts)
		if (kinds & part.kind && (part.IsOfPlayer() || map || requests.contains(part.kind)))
			page.saves.emplace_back(Kept::Save{
				.kind = part.kind, .activity = activityId, .request = Encode(SaveOf(part.kind)), .until = until});
}

std::vector<UnsavedMap> UnsavedMap::Read(const Kept::Unsaved &page)
{
	std::vector<UnsavedMap> maps;
	for (const auto &save : page.saves) {
		const int mode = RuleOf(Decode<CSMessage>(save->request)) - GameRuleOf(eMM_MainGame);
		if (mode < 0 || mode >= eMM_Num)
			continue;
		const int activityId = mode == eMM_MainGame ? -1 : save->activity;
		auto map = std::ranges::find_if(maps, [=](const auto &map) { return map.Is(eMapMode(mode), activityId); });
		if (map == maps.end())
			map = maps.insert(map, {eMapMode(mode), activityId, save->until});
		map->requests[save->kind] = save->request;
		map->saves.Ask(save->kind);
	}
	return maps;
}
