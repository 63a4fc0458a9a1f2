#include "ui/UITextureInfo.h"

#include "config/WelfareFactory.h"
#include "core/AssetBundleMgr.h"
#include "engine/Object.h"
#include "engine/World.h"
#include "engine/motion/SkeletalAnimation.h"
#include "engine/ui/Picture.h"
#include "model/ActivityManager.h"
#include "ui/ElementPicture.h"

#include <cmath>
#include <utility>

DESCRIBE(UITextureInfo, mLocalPath)

namespace {
Texture FindTexture(std::string_view name)
{
	return AssetBundleMgr::GetAssetObject(BundleKind::UiTexture, name).Picture();
}

// What a renderer covers in the plane of a widget.
Rect AreaOn(const Object &widget, const Renderer &renderer)
{
	const Rect area = renderer.LocalArea();
	auto corner = [&](float x, float y) {
		return widget.ToLocal(renderer.GetObject().ToWorld(Vec3(x, 0, 0) + renderer.LocalUp() * y));
	};
	const Vec3 one = corner(area.left, area.bottom), other = corner(area.right, area.top);
	return {glm::min(one.x, other.x), glm::min(one.y, other.y), glm::max(one.x, other.x), glm::max(one.y, other.y)};
}
}

Picture &UITextureInfo::GetPicture()
{
	return GetObject().GetOrAdd<Picture>();
}

Ref<Object> UITextureInfo::SetDisplay(int iElementID, int iActivityTimeId, bool isShowEffect)
{
	if (iActivityTimeId < 0)
		iActivityTimeId = ActivityManager::GetCurrentMapActivityID();
	const auto &activity = WelfareFactory::GetInstance().GetActivityTimeItem(iActivityTimeId);
	const elementPicture::Shown look = elementPicture::GetElementTexture(
		iElementID, GetObject(), 10, activity ? activity->mBlockShinID : 0, isShowEffect);

	Picture &picture = GetPicture();
	if (mArea == Vec2(0))
		mArea = picture.Size();
	Destroy(std::exchange(mSkeldaAnimation, look.skeldaAnimationObj));
	if (mSkeldaAnimation) {
		picture.SetTexture({});
		FitToArea(*mSkeldaAnimation);
	} else if (look.texture) {
		picture.SetTexture(look.texture);
		if (mArea != Vec2(0))
			SetSizeByRatio(mArea.x, mArea.y);
	}
	return mSkeldaAnimation;
}

void UITextureInfo::FitToArea(Object &live)
{
	Rect covered;
	for (const Ref<Renderer> &renderer : live.GetAllBelow<Renderer>())
		covered = Around(covered, AreaOn(GetObject(), *renderer));
	if (covered.Empty() || mArea == Vec2(0))
		return;
	const float scale = glm::min(mArea.x / covered.Width(), mArea.y / covered.Height());
	live.SetLocalPosition((live.LocalPosition() - Vec3(covered.Centre(), 0)) * scale);
	live.SetLocalScale(live.LocalScale() * scale);
}

void UITextureInfo::SetDisplay(std::string_view textureName, std::string_view textureAlpha)
{
	const std::string name(textureName);
	if (const Texture whole = FindTexture(name)) {
		GetPicture().SetTexture(whole);
	} else {
		const Texture colors = FindTexture(name + "_RGB");
		const Texture alpha = FindTexture(textureAlpha.empty() ? name + "_Alpha" : textureAlpha);
		if (!colors || !alpha)
			return;
		GetPicture().SetTexture(colors, alpha);
	}
	Destroy(std::exchange(mSkeldaAnimation, nullptr));
}

void UITextureInfo::SetDisplay(std::string_view textureName, float fScale)
{
	SetDisplay(textureName);
	if (fScale <= 0)
		return;
	SetSize(0, 0);
	GetObject().SetLocalScale(GetObject().LocalScale() * fScale);
}

void UITextureInfo::SetSize(float x, float y)
{
	GetPicture().SetSize({std::trunc(x), std::trunc(y)});
}

void UITextureInfo::SetSizeByRatio(float x, float y)
{
	const Texture &texture = GetPicture().GetTexture();
	if (!texture)
		return;
	const float ratio = float(texture.Height()) / texture.Width();
	if (ratio > y / x)
		x = y / ratio;
	else
		y = x * ratio;
	GetPicture().SetSize({std::ceil(x), std::ceil(y)});
}

void UITextureInfo::SetDisabledColor()
{
	Tint({0.5f, 0.5f, 0.5f, 1}, {0, 0, 0, 1}, 0.5f);
}

void UITextureInfo::SetColor(Color color, float fFillPhase)
{
	Tint(color, color, color == Color{1, 1, 1, 1} ? 0 : fFillPhase);
}

std::string UITextureInfo::GetPath(enTextureType type) const
{
	switch (type) {
	case enTextureType::ITEM:
		return mLocalPath + "Equip/";
	case enTextureType::TANK:
		return mLocalPath + "Tank/";
	default:
		return mLocalPath;
	}
}

void UITextureInfo::Tint(Color color, Color fill, float fFillPhase)
{
	GetPicture().color = color;
	if (!mSkeldaAnimation)
		return;
	for (const Ref<Renderer> &renderer : GetObject().GetAllBelow<Renderer>()) {
		if (renderer->GetObject().Get<SkeletalAnimation>()) {
			renderer->material.SetColor("_FillColor", fill);
			renderer->material.SetNumber("_FillPhase", fFillPhase);
		} else {
			renderer->material.SetColor("_Color", color);
		}
	}
}
