#include "screens/home/FadingDoors.h"

#include "board/BlockDragging.h"
#include "board/TileMapEditorManager.h"
#include "engine/Object.h"
#include "engine/motion/Tweens.h"

DESCRIBE(FadingDoors, mGroups)

void FadingDoors::OnFrame()
{
	constexpr float faded = 0.25f;
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Ref<BlockDragging> hand = manager ? manager->GetObject().Get<BlockDragging>() : nullptr;
	const bool isCarrying = hand && hand->IsDragBlock();
	if (isCarrying == mAreFaded)
		return;
	mAreFaded = isCarrying;
	for (const Ref<Object> &group : mGroups) {
		auto &fade = group->GetOrAdd<AlphaTween>();
		fade.from = isCarrying ? 1 : faded;
		fade.to = isCarrying ? faded : 1;
		fade.duration = 0.2f;
		fade.Restart();
	}
}
