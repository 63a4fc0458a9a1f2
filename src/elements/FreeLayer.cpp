#include "elements/FreeLayer.h"

#include "board/BoardEffects.h"
#include "board/BoardView.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "core/AssetBundleMgr.h"
#include "core/GlobalEventManager.h"
#include "elements/ActivityExpBubble.h"
#include "elements/CostDiamondBubble.h"
#include "elements/Drops.h"
#include "elements/ElementBubble.h"
#include "elements/FlyingHelper.h"
#include "elements/HealthBubble.h"
#include "elements/LoveHeart.h"
#include "engine/Camera.h"
#include "engine/World.h"
#include "garden/ElementFactory.h"
#include "garden/OpenMap.h"
#include "garden/PlayerMap.h"
#include "garden/rules/ElementId.h"
#include "model/ActivityManager.h"
#include "model/ShopFactory.h"
#include "records/gs_board.h"
#include "ui/TraMoveTween.h"

#include <algorithm>

DESCRIBE(FreeLayer)

namespace {
constexpr float Near = 2;

template <class T>
ActorAI &Add(Object &object)
{
	return object.Add<T>();
}

// The kinds of creatures, except for workers: how they look, what they do by themselves (content/trees), and their
// class. Kinds that are saved are Bubbles.
struct Kind {
	eAIType type;
	const char *look; // null: the picture of its element
	const char *tree;
	ActorAI &(*add)(Object &);
	bool isSaved = false;
	int element = 0;                // only for drops: their element
	const char *lookAway = nullptr; // the look on other maps than the home map, if it differs
};
constexpr Kind kinds[] = {
	{eAI_ElementBubble, "paopao", "BubbleAI", &Add<ElementBubble>, true},
	{eAI_HealthBubble, "zhiliao", "HealthBubbleAI", &Add<HealthBubble>},
	{eAI_FlyBlock, nullptr, "BlockFlyToTargetAI", &Add<FlyingBlock>},
	{eAI_RedManFly, nullptr, "RedManFlyToTargetAI", &Add<FlyingHelper>},
	{eAI_Drop, "shuidi", "WaterDropAI", &Add<WaterDrop>, false, elementId::WaterDrop},
	{eAI_Drop, "qiqiu", "AdWaterDropAI", &Add<AdWaterDrop>, false, elementId::AdWaterDrop},
	{eAI_Drop, "tili", "WaterDropAI", &Add<EnergyDrop>, false, elementId::EnergyDrop},
	{eAI_LoveHeart, "love_heart", "LoveHeartAI", &Add<LoveHeart>},
	{eAI_BuildActivityExp, "zise_liiz", "BubbleAI", &Add<ActivityExpBubble>, true},
	{eAI_ChestActivityExp, "zise_liiz", "BubbleAI", &Add<ActivityExpBubble>, true},
	{eAI_CostDiamond, "jiangluosan", "BubbleCostDiamond", &Add<CostDiamondBubble>, true, 0, "jiangluosan2"},
};

const Kind &KindOf(eAIType type, int element)
{
	const auto found = std::ranges::find_if(
		kinds, [=](const Kind &kind) { return kind.type == type && (kind.element == 0 || kind.element == element); });
	return found == std::end(kinds) ? kinds[0] : *found;
}

// Tries places to the right and to the left in turn: two bubbles at one place would look like one.
Vec3 BesideOtherBubbles(Vec3 place)
{
	constexpr float Width = 1;
	constexpr int MostSteps = 6;
	auto isTaken = [](Vec3 there) {
		return std::ranges::any_of(TileMapEditorManager::instance->GetMap()->bubbles, [&](const auto &bubble) {
			return glm::distance(Vec2(bubble->fPosX, bubble->fPosZ), {there.x, there.z}) < Width;
		});
	};
	Vec3 free = place;
	for (int i = 1; i <= MostSteps && isTaken(free); i++)
		free.x = place.x + 1.1f * Width * float((i + 1) / 2) * (i % 2 ? 1 : -1);
	return free;
}
}

bool FreeLayer::HasSpaceToCreateBlock(int element)
{
	const Board &board = *TileMapEditorManager::instance->GetBoard();
	const Area size = board.AreaOf(element, {});
	const Cell middle = boardView::CellAt(board.GetLand(), boardView::Middle());
	return board.NearestFreeSpot(middle, size.width, size.height).has_value();
}

Ref<ActorAI> FreeLayer::CreateElementBubble(int element, int count, Vec3 place)
{
	return AddBubble(eAI_ElementBubble, 0, std::vector(count, element), BesideOtherBubbles(place));
}

Ref<Bubble> FreeLayer::AddBubble(eAIType type, int element, const std::vector<int> &held, Vec3 place)
{
	PlayerMap *map = TileMapEditorManager::instance->GetMap();
	GSProto::stBubble &record = map->AddBubble(type, {place.x, place.z});
	record.iBlockID = element;
	record.iBlockIDs = held;
	return FindBubble(record.iUID);
}

Ref<Bubble> FreeLayer::FindBubble(int number)
{
	FollowMap();
	const auto found = m_Bubbles.find(number);
	return found != m_Bubbles.end() && found->second ? found->second->GetObject().Get<Bubble>() : nullptr;
}

Vec3 FreeLayer::WhereDropsBegin()
{
	return TileMapEditorManager::instance->GetObject().Find("Markers/WaterDropBornPoint")->LocalPosition();
}

Vec3 FreeLayer::WhereDropsEnd()
{
	return TileMapEditorManager::instance->GetObject().Find("Markers/WaterDropEndPoint")->LocalPosition();
}

void FreeLayer::Keep(int element, Vec3 place)
{
	FollowMap(); // a bubble that has burst must not take the element in
	for (const auto &[number, creature] : m_Bubbles) {
		const Ref<ElementBubble> bubble = creature ? creature->GetObject().Get<ElementBubble>() : nullptr;
		if (bubble &&
			glm::distance(Vec2(bubble->GetRecord()->fPosX, bubble->GetRecord()->fPosZ), {place.x, place.z}) < Near)
			return bubble->AddBlocks(element, 1);
	}
	CreateElementBubble(element, 1, place);
}

void FreeLayer::OnCreated()
{
	GlobalEventManager &events = GlobalEventManager::GetInstance();
	events.SubscribeEvent(EVENT_ACTIVITY_EXP_AUTO_GAIN, Bind<&FreeLayer::HandleActivityExpAutoGain>(this));
	events.SubscribeEvent(EVENT_ACTIVITY_EXP_REMOVE, Bind<&FreeLayer::HandleActivityExpRemove>(this));
	events.SubscribeEvent(EVENT_TUVO_UITOMAP_ELEMENT, Bind<&FreeLayer::HandleUI2MapElement>(this));
}

// Called when a window gives the player an element. While no map is shown, the element waits for one.
void FreeLayer::HandleUI2MapElement(const EventArgs_UI2Map_element &sent)
{
	if (sent.blockId <= 0)
		return;
	if (!TileMapEditorManager::instance->GetBoard()) {
		ShopFactory::AddResource({{.iType = GSProto::enAwardType_Element, .iId = sent.blockId, .iVal = 1}}, {});
		return;
	}
	const Ref<ActorAI> creature = CreateElementBubble(sent.blockId, 1, boardView::Middle());
	if (!creature)
		return;
	Object &bubble = creature->GetObject();
	AddBornEffect(bubble);
	GlobalEventManager::GetInstance().SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, Ref<Object>(bubble));
	if (sent.worldPosition != Vec3(0))
		TraMoveTween::GenerateDropMoveTask(
			bubble, sent.worldPosition, bubble.Position(), TileMapEdit::s_BlockMoveDt, {});
}

void FreeLayer::OnFrame()
{
	if (!TileMapEditorManager::instance->GetBoard())
		return;
	SettleActivities();
	FollowMap();
}

void FreeLayer::FollowMap()
{
	const auto &records = TileMapEditorManager::instance->GetMap()->bubbles;
	std::erase_if(m_Bubbles, [&](const auto &entry) {
		const Ref<Bubble> bubble = entry.second ? entry.second->GetObject().template Get<Bubble>() : nullptr;
		const bool isKept =
			bubble && std::ranges::any_of(records, [&](const auto &record) { return bubble->GetRecord() == record; });
		if (bubble && !isKept)
			Destroy(bubble->GetObject());
		return !isKept;
	});
	for (const auto &record : records)
		if (!m_Bubbles.contains(record->iUID))
			m_Bubbles[record->iUID] = Show(record);
}

Ref<ActorAI> FreeLayer::Create(eAIType type, Vec3 place, int element)
{
	const Kind &kind = KindOf(type, element);
	const char *look = kind.lookAway && !OpenMap::IsMainGame() ? kind.lookAway : kind.look;
	Ref<Object> object =
		look ? AssetBundleMgr::GetAssetGameObjectInstance(BundleKind::Ui, look) : TileMapEdit::createBlock(element);
	if (!object)
		return nullptr;
	object->SetParent(GetObject());
	ActorAI &creature = kind.add(*object);
	creature.m_AIType = kind.type;
	creature.m_BlockId = element;
	creature.SetPlace(place);
	creature.SetTree(kind.tree);
	return creature;
}

// A record of an unknown kind shows as a bubble with elements, so that what it holds is not lost.
Ref<ActorAI> FreeLayer::Show(const RecordRef<GSProto::stBubble> &record)
{
	const bool isKnown = KindOf(eAIType(record->iType), record->iBlockID).isSaved;
	const Ref<ActorAI> creature = Create(
		isKnown ? eAIType(record->iType) : eAI_ElementBubble, {record->fPosX, 0, record->fPosZ}, record->iBlockID);
	if (!creature)
		return nullptr;
	creature->GetObject().SetName(std::to_string(record->iUID));
	creature->GetObject().Get<Bubble>()->Init(record);
	return creature;
}

void FreeLayer::SettleActivities()
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	for (const auto &[activity, isGained] : std::exchange(mEndedActivities, {})) {
		if (activity > eAT_Chest)
			continue; // the experience of festivals does not float
		const int type = activity == eAT_Build ? eAI_BuildActivityExp : eAI_ChestActivityExp;
		std::erase_if(
			manager->GetMap()->Change(SaveMapFlags::Bubble).lstBubble, [&, isGained = isGained](const auto &record) {
				if (record->iType == type && isGained)
					ActivityExpBubble::Give(record->iBlockID, {record->fPosX, 0, record->fPosZ});
				return record->iType == type;
			});
	}
}

void FreeLayer::UI2MapElementBubble(Ref<ActorAI> &bubble, int blockId, int num)
{
	const Ref<Bubble> kept = bubble ? GetInstance().FindBubble(bubble->m_UID) : nullptr;
	if (Ref<ElementBubble> full = kept ? kept->GetObject().Get<ElementBubble>() : nullptr)
		return full->AddBlocks(blockId, num);
	bubble = GetInstance().CreateElementBubble(blockId, num, boardView::Middle());
	if (bubble)
		bubble->GetObject().SetActive(false);
}

// Brings elements to the player in a bubble. Code below this layer calls it by ShopFactory::floatElements.
static bool Float(const std::vector<GSProto::AwardUnit> &elements)
{
	if (!TheBoard())
		return false;
	Ref<ActorAI> bubble;
	for (const GSProto::AwardUnit &element : elements)
		FreeLayer::UI2MapElementBubble(bubble, element.iId, element.iVal);
	if (bubble)
		bubble->GetObject().SetActive(true);
	return true;
}
static const bool isKnown = (ShopFactory::floatElements = Float, true);
