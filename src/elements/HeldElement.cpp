#include "elements/HeldElement.h"

#include "board/TileMapEdit.h"
#include "engine/World.h"
#include "tilemap/OrientedBlock.h"

namespace {
constexpr float LargeScale = 0.6f; // for elements that cover several cells
}

void ShowHeldElement(Object &holder, int element, float scale)
{
	for (const Ref<Object> &last : holder.Children())
		DestroyNow(last);
	Ref<Object> picture = element > 0 ? TileMapEdit::createBlock(element) : Ref<Object>();
	if (!picture)
		return;
	const Ref<OrientedBlock> block = picture->Get<OrientedBlock>();
	if (block->m_blockSizeX > 1 || block->m_blockSizeY > 1)
		scale *= LargeScale;
	picture->SetParent(holder);
	picture->SetLocalScale(Vec3(scale));
	picture->SetLocalPosition(Vec3(block->m_blockSizeX - 1, 0, block->m_blockSizeY - 1) * 0.5f * scale);
}

void ShowHeldElements(const Object &bubble, const std::vector<int> &elements, float scale)
{
	auto element = elements.rbegin();
	for (const Ref<Object> &point : bubble.FindAllInTree("Point"))
		ShowHeldElement(*point, element == elements.rend() ? 0 : *element++, scale);
}
