#include "ui/BackgroundResize.h"

#include "engine/Camera.h"
#include "engine/Object.h"
#include "engine/Renderer.h"
#include "engine/ui/UIRoot.h"

DESCRIBE(SpriteResizeScript, mCamera)
DESCRIBE(SkeldaBgResizeScript, mCamera)

namespace {
constexpr Vec2 DesignSize(1136, 640);
}

void SpriteResizeScript::OnFrame()
{
	constexpr float spare = 1.01f;
	const Ref<Renderer> picture = GetObject().Get<Renderer>();
	if (!mCamera || !picture || picture->WorldSize().x <= 0 || picture->WorldSize().y <= 0)
		return;
	const float height = mCamera->orthographicSize * 2;
	const Vec2 missing = Vec2(height * Camera::Aspect(), height) / picture->WorldSize();
	const float scale = Camera::Aspect() <= DesignSize.x / DesignSize.y ? missing.y : missing.x;
	GetObject().SetLocalScale(GetObject().LocalScale() * scale * spare);
}

void SkeldaBgResizeScript::OnFrame()
{
	constexpr float ownScale = 29;
	const Ref<UIRoot> root = GetObject().GetAbove<UIRoot>();
	if (!mCamera || !root)
		return;
	const float height = mCamera->orthographicSize * 2, width = height * Camera::Aspect();
	const float part = height >= width ? height / DesignSize.y : width / DesignSize.x;
	GetObject().SetLocalScale(Vec3(ownScale * part / root->GetObject().LocalScale().x));
}
