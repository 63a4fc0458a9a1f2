#include "elements/ElementBubble.h"

#include "board/PlayerMap.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "core/GameTool.h"
#include "core/QVAudioSgl.h"
#include "elements/HeldElement.h"
#include "engine/World.h"
#include "records/gs_board.h"
#include "ui/LocManager.h"
#include "ui/SampleTipsSgl.h"

#include <algorithm>

DESCRIBE(ElementBubble, SaveBubble, CheckMapSpace, ReleaseBubble)

namespace {
constexpr float ItemScale = 0.8f;
}

void ElementBubble::Init(const RecordRef<GSProto::stBubble> &record)
{
	mRecord = record;
	m_AIType = record->iType;
	m_UID = record->iUID;
	m_BlockId = record->iBlockID;
	GetObject().SetLocalPosition({record->fPosX, 0, record->fPosZ});
	SetTree("BubbleAI");
}

void ElementBubble::AddBlocks(int element, int count)
{
	mRecord->iBlockIDs.insert(mRecord->iBlockIDs.end(), count, element);
	SaveBubble();
}

void ElementBubble::OnFrame()
{
	ActorAI::OnFrame();
	if (mShownCount != mRecord->iBlockIDs.size())
		RefreshBlocksInBubble();
}

// The newest ones show, as many as the bubble has places for.
void ElementBubble::RefreshBlocksInBubble()
{
	const std::vector<int> &elements = mRecord->iBlockIDs;
	mShownCount = elements.size();
	auto element = elements.rbegin();
	for (const Ref<Object> &point : GetObject().FindAllInTree("Point"))
		ShowHeldElement(*point, element == elements.rend() ? 0 : *element++, ItemScale);
}

void ElementBubble::SetOnDrag(bool isOnDrag)
{
	ActorAI::SetOnDrag(isOnDrag);
	if (!isOnDrag)
		SaveBubble();
}

void ElementBubble::SaveBubble()
{
	const Vec3 place = GetObject().LocalPosition();
	mRecord->fPosX = place.x;
	mRecord->fPosZ = place.z;
	TileMapEditorManager::instance->SaveMap(SaveMapFlags::Bubble);
}

// What does not fit stays inside.
bool ElementBubble::CheckMapSpace()
{
	m_bClicked = false;
	return true;
}

void ElementBubble::ReleaseBubble()
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Cell cell = TileMapEdit::GetTileByPos(manager->GetBoard()->GetLand(), GetObject().LocalPosition());
	std::vector<int> &elements = mRecord->iBlockIDs;
	while (!elements.empty()) {
		if (!manager->Elements()->CreateBlocksAround(
				{elements.back()}, cell, {.source = GetObject(), .isBesideEqual = true})) {
			SampleTipsSgl::Open(LocManager::GetInstance().GetText(enLanguage::KEY_STR_382), TipsType::Warn);
			return;
		}
		QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_CLICK_BUBBLE);
		elements.pop_back();
		manager->SaveMap(SaveMapFlags::Bubble);
	}
	GameTool::PlayParticle("effect_hecheng", manager->GetObject(), GetObject().Position(), 1);
	std::erase(manager->GetMap()->bubbles, mRecord);
	Destroy(GetObject());
}
