#include "elements/ElementBubble.h"

#include "board/BoardView.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/QVAudioSgl.h"
#include "config/TextOf.h"
#include "elements/HeldElement.h"
#include "records/gs_board.h"
#include "windows/SampleTipsSgl.h"

DESCRIBE(ElementBubble)

namespace {
constexpr float ContentScale = 0.8f;
}

void ElementBubble::AddBlocks(int element, int count)
{
	std::vector<int> &elements = mRecord.Change().iBlockIDs;
	elements.insert(elements.end(), count, element);
}

void ElementBubble::OnFrame()
{
	ActorAI::OnFrame();
	if (mShownCount == mRecord->iBlockIDs.size())
		return;
	mShownCount = mRecord->iBlockIDs.size();
	ShowHeldElements(GetObject(), mRecord->iBlockIDs, ContentScale);
}

void ElementBubble::ReleaseBubble()
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Cell cell = boardView::CellAt(manager->GetBoard()->GetLand(), GetObject().LocalPosition());
	while (!mRecord->iBlockIDs.empty()) {
		if (!manager->Elements()->CreateBlocksAround(
				{mRecord->iBlockIDs.back()}, cell, {.source = GetObject(), .isBesideEqual = true})) {
			SampleTipsSgl::Open(TextOf(enLanguage::KEY_STR_382), TipsType::Warn);
			return;
		}
		QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_CLICK_BUBBLE);
		mRecord.Change().iBlockIDs.pop_back();
	}
	Burst();
}
