#include "ui/TextureResizeScript.h"

#include "engine/Object.h"
#include "engine/ui/Picture.h"
#include "engine/ui/UIRoot.h"

DESCRIBE(TextureResizeScript)
DESCRIBE(QVUISpriteScale, modifyWidth, modifyHeight)

void TextureResizeScript::OnFrame()
{
	const Ref<Picture> picture = GetObject().Get<Picture>();
	const Ref<UIRoot> root = GetObject().GetAbove<UIRoot>();
	if (!picture || !picture->GetTexture() || !root)
		return;
	const Rect screen = root->ScreenArea();
	const Vec2 own(picture->GetTexture().Width(), picture->GetTexture().Height());
	const float scale = glm::max(screen.Width() / own.x, screen.Height() / own.y);
	picture->SetSize(glm::ceil(own * scale) + 1.f);
}

void QVUISpriteScale::OnFrame()
{
	const Ref<Widget> widget = GetObject().Get<Widget>();
	const Ref<UIRoot> root = GetObject().GetAbove<UIRoot>();
	if (!widget || !root)
		return;
	const Rect screen = root->ScreenArea();
	widget->SetSize(
		{modifyWidth ? screen.Width() : widget->Width(), modifyHeight ? screen.Height() : widget->Height()});
}
