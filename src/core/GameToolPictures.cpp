#include "core/GameTool.h"

#include "board/TileMap.h"
#include "engine/MeshRenderer.h"
#include "engine/World.h"

#include <algorithm>

namespace {
constexpr int firstShifted = 74500000; // elements from here on are drawn beside their middle, as are all with parts

Ref<OrientedBlock> FindBlock(int elementID)
{
	auto place = TileMap::m_BlockSet->find(elementID);
	return place == TileMap::m_BlockSet->end() ? Ref<OrientedBlock>() : place->second;
}

int CountShown(const Object &look)
{
	return std::ranges::count_if(look.Children(), [](const Ref<Object> &part) { return part->IsActive(); });
}

void MoveToScreens(const Object &look)
{
	for (const Ref<Renderer> &renderer : look.GetAllBelow<Renderer>())
		renderer->GetObject().SetLayer(LayerOf("UI"));
}
}

GameTool::ElementPicture GameTool::GetElementTexture(int elementID, Ref<Object> parent, float fScale, int blockSkinId)
{
	Ref<OrientedBlock> block = FindBlock(elementID);
	Ref<Object> look = block && block->Centre_Alone ? block->Centre_Alone->GetVariant(blockSkinId) : nullptr;
	if (!look)
		return {};
	if (!parent || CountShown(*look) <= 1) {
		Ref<MeshRenderer> picture = look->GetBelow<MeshRenderer>();
		return {picture ? picture->material.texture : Texture(), nullptr};
	}

	Ref<Object> live = CopyInactive(look);
	MoveToScreens(*live);
	Vec3 place = live->LocalPosition();
	if (elementID > firstShifted || live->GetBelow<Renderer>())
		place += Vec3(1, 0, 1.5f);
	live->SetParent(parent);
	live->SetLocalPosition(Vec3(place.x, place.z, 0) * fScale);
	live->SetLocalAngles({90, 180, 0});
	live->SetLocalScale(Vec3(fScale));
	live->SetActive(true);
	return {{}, live};
}

Ref<OrientedBlock> GameTool::GetElementOb(int elementID, int blockSkinId)
{
	Ref<OrientedBlock> block = FindBlock(elementID);
	if (!block)
		return nullptr;
	block = Copy(Ref<Object>(block->GetObject()))->Get<OrientedBlock>();
	if (block->Centre_Alone) {
		block->Centre_Alone->SetIndex(blockSkinId);
		block->Centre_Alone->Show();
		MoveToScreens(block->GetObject());
	}
	return block;
}
