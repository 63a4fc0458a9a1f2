#include "ui/ElementPicture.h"

#include "engine/MeshRenderer.h"
#include "engine/World.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/motion/SkeletalAnimation.h"
#include "engine/ui/Label.h"
#include "garden/ElementFactory.h"
#include "tilemap/BlockTemplates.h"

#include <algorithm>

namespace {
Ref<OrientedBlock> FindBlock(int elementID)
{
	auto place = BlockTemplates::m_BlockSet->find(elementID);
	return place == BlockTemplates::m_BlockSet->end() ? Ref<OrientedBlock>() : place->second;
}

bool IsEffect(const Object &part)
{
	return bool(part.Get<ParticleSystem>());
}

// Whether an element needs a live copy. One with a single still picture does not.
bool IsAlive(const Object &look, bool isShowEffect)
{
	if (look.GetBelow<SkeletalAnimation>())
		return true;
	return std::ranges::count_if(look.Children(),
			   [&](const Ref<Object> &part) { return part->IsActive() && (isShowEffect || !IsEffect(*part)); }) > 1;
}

// Moves the parts from the board's camera to the camera of the screens.
void MoveToScreens(const Object &look, bool isShowEffect)
{
	for (const Ref<Renderer> &renderer : look.GetAllBelow<Renderer>()) {
		Object &part = renderer->GetObject();
		if (IsEffect(part) && !isShowEffect)
			part.SetActive(false);
		else
			part.SetLayer(LayerOf("UI"));
	}
}

Ref<Object> FindLook(int elementID, int blockSkinId)
{
	Ref<OrientedBlock> block = FindBlock(elementID);
	return block && block->Centre_Alone ? block->Centre_Alone->GetVariant(blockSkinId) : nullptr;
}

Ref<Object> ForScreens(const Ref<Object> &look, bool isShowEffect)
{
	const Ref<Object> live = look ? CopyInactive(look) : Ref<Object>();
	if (live)
		MoveToScreens(*live, isShowEffect);
	return live;
}

Ref<Object> Place(const Ref<Object> &live, Object &parent, Vec3 angles, Vec3 position, float scale)
{
	if (!live)
		return live;
	live->SetParent(parent);
	live->SetLocalPosition(position);
	live->SetLocalAngles(angles);
	live->SetLocalScale(Vec3(scale));
	live->SetActive(true);
	return live;
}

void SetColor(const Object &tree, std::string_view name, Color color)
{
	for (const Ref<Renderer> &renderer : tree.GetAllBelow<Renderer>())
		renderer->material.SetColor(name, color);
}
}

elementPicture::Shown elementPicture::GetElementTexture(
	int elementID, Ref<Object> parent, float fScale, int blockSkinId, bool isShowEffect)
{
	Ref<Object> look = FindLook(elementID, blockSkinId);
	if (!look)
		return {};
	if (!parent || !IsAlive(*look, isShowEffect)) {
		Ref<MeshRenderer> picture = look->GetBelow<MeshRenderer>();
		return {picture ? picture->material.texture : Texture(), nullptr};
	}

	// Elements lie flat on the board, and stand upright in a window.
	const Vec3 place = look->LocalPosition();
	return {
		{}, Place(ForScreens(look, isShowEffect), *parent, {90, 180, 0}, Vec3(place.x, place.z, 0) * fScale, fScale)};
}

Ref<OrientedBlock> elementPicture::GetElementOb(int elementID, int blockSkinId)
{
	Ref<OrientedBlock> block = FindBlock(elementID);
	if (!block)
		return nullptr;
	block = Copy(Ref<Object>(block->GetObject()))->Get<OrientedBlock>();
	if (block->Centre_Alone) {
		block->Centre_Alone->SetIndex(blockSkinId);
		block->Centre_Alone->Show();
		MoveToScreens(block->GetObject(), true);
	}
	return block;
}

Ref<Object> elementPicture::BlockIcon(int iBlockID, int blockSkinId)
{
	return ForScreens(FindLook(iBlockID, blockSkinId), true);
}

Ref<Object> elementPicture::GetElementOb(
	int elementID, int blockSkinId, Object &parent, Vec3 angles, Vec3 position, float scale)
{
	return Place(BlockIcon(elementID, blockSkinId), parent, angles, position, scale);
}

float elementPicture::GetElementScale(int elementID)
{
	// Large pictures have twice the resolution of the others.
	constexpr int largePicture = 512;
	const Texture picture = GetElementTexture(elementID, nullptr, 1, 0, false).texture;
	const float ratio = ElementFactory::GetInstance().KindItem(elementID).mElementUIRatio;
	return picture && picture.Width() == largePicture ? ratio * 2 : ratio;
}

void elementPicture::SetElementColor(const Object &tree, Color color)
{
	SetColor(tree, "_Color", color);
}

void elementPicture::SetElementColor2(const Object &tree, Color color)
{
	SetColor(tree, "_TintColor", color);
}

void elementPicture::SetUIColor(const Object &tree, Color widgets, Color labels)
{
	for (const Ref<Widget> &widget : tree.GetAllBelow<Widget>())
		widget->color = dynamic_cast<Label *>(widget.Get()) ? labels : widgets;
}
