#include "board/FreeLayer.h"

#include "board/BoardEffects.h"
#include "board/PlayerMap.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "core/AssetBundleMgr.h"
#include "elements/ElementBubble.h"
#include "engine/Camera.h"
#include "engine/World.h"
#include "records/gs_board.h"
#include "ui/TraMoveTween.h"

#include <algorithm>

DESCRIBE(FreeLayer)

namespace {
constexpr float Near = 2;
constexpr Vec3 UnderFinger{0, 0, -0.6f};
}

Vec3 FreeLayer::MiddleOfView()
{
	const Ref<Camera> camera = TileMapEditorManager::instance->EditCamera();
	return camera ? camera->ViewportToRay(Vec2(0.5f)).OnGround().value_or(Vec3(0)) : Vec3(0);
}

Ref<ActorAI> FreeLayer::CreateElementBubble(int element, int count, Vec3 place)
{
	PlayerMap *map = TileMapEditorManager::instance->GetMap();
	GSProto::stBubble &bubble = map->AddBubble(PlayerMap::ElementBubble, {place.x, place.z});
	bubble.iBlockIDs.assign(count, element);
	TileMapEditorManager::instance->SaveMap(SaveMapFlags::Bubble);
	const int number = bubble.iUID;
	FollowMap();
	return m_Bubbles[number];
}

void FreeLayer::Keep(int element, Vec3 place)
{
	for (const auto &[number, creature] : m_Bubbles) {
		const Ref<ElementBubble> bubble = creature ? creature->GetObject().Get<ElementBubble>() : nullptr;
		if (bubble && glm::distance(Vec2(bubble->Record()->fPosX, bubble->Record()->fPosZ), {place.x, place.z}) < Near)
			return bubble->AddBlocks(element, 1);
	}
	CreateElementBubble(element, 1, place);
}

void FreeLayer::BringElement(int element, Vec3 from)
{
	const Vec3 place = MiddleOfView();
	const Ref<ActorAI> bubble = CreateElementBubble(element, 1, place);
	if (!bubble)
		return;
	AddBornEffect(bubble->GetObject());
	if (from != Vec3(0))
		TraMoveTween::GenerateDropMoveTask(bubble->GetObject(), from, place, TileMapEdit::s_BlockMoveDt, {});
}

void FreeLayer::OnFrame()
{
	if (TileMapEditorManager::instance->GetBoard())
		FollowMap();
}

void FreeLayer::FollowMap()
{
	const auto &records = TileMapEditorManager::instance->GetMap()->bubbles;
	std::erase_if(m_Bubbles, [&](const auto &entry) {
		const Ref<ElementBubble> bubble =
			entry.second ? entry.second->GetObject().template Get<ElementBubble>() : nullptr;
		const bool isKept = bubble && std::ranges::find(records, bubble->Record()) != records.end();
		if (bubble && !isKept)
			Destroy(bubble->GetObject());
		return !isKept;
	});
	for (const auto &record : records)
		if (record->iType == PlayerMap::ElementBubble && !m_Bubbles.contains(record->iUID))
			m_Bubbles[record->iUID] = Show(record);
}

Ref<ActorAI> FreeLayer::Show(const RecordRef<GSProto::stBubble> &record)
{
	Ref<Object> object = AssetBundleMgr::GetAssetGameObjectInstance(BundleKind::Ui, "paopao");
	if (!object)
		return nullptr;
	object->SetParent(GetObject());
	object->SetName(std::to_string(record->iUID));
	auto &bubble = object->Add<ElementBubble>();
	bubble.Init(record);
	return bubble;
}

void FreeLayer::PickUp(ActorAI &creature, Vec2 position)
{
	m_CurActorAI = creature;
	mPosition = position;
	creature.SetOnDrag(true);
}

void FreeLayer::OnLate()
{
	if (!m_CurActorAI)
		return;
	HoldUnderFinger();
	mEdge.HoldAt(mPosition);
}

void FreeLayer::HoldUnderFinger()
{
	const Ref<Camera> camera = TileMapEditorManager::instance->EditCamera();
	if (const std::optional<Vec3> point = camera ? camera->ScreenToRay(mPosition).OnGround() : std::nullopt)
		m_CurActorAI->SetPlace(*point + UnderFinger);
}

void FreeLayer::Drop()
{
	mEdge.End();
	if (!m_CurActorAI)
		return;
	HoldUnderFinger();
	std::exchange(m_CurActorAI, nullptr)->SetOnDrag(false);
}
