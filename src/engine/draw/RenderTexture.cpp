#include "engine/draw/RenderTexture.h"

#include "engine/draw/DrawList.h"
#include "engine/draw/SoftwareCanvas.h"
#include "engine/draw/TextureImage.h"

struct RenderTexture::Content {
	SoftwareCanvas canvas;
	Texture texture;
};

RenderTexture::RenderTexture(int width, int height) : mContent(std::make_shared<Content>())
{
	mContent->texture =
		Texture::FromPixels("rendered", {width, height, std::vector<std::uint32_t>(std::size_t(width) * height)});
}

RenderTexture RenderTexture::Copy() const
{
	return mContent ? RenderTexture(mContent->texture.Width(), mContent->texture.Height()) : RenderTexture();
}

Texture RenderTexture::GetTexture() const
{
	return mContent ? mContent->texture : Texture();
}

void RenderTexture::Paint(DrawList &list) const
{
	SoftwareCanvas &canvas = mContent->canvas;
	const Texture &texture = mContent->texture;
	canvas.Begin(texture.Width(), texture.Height(), {0, 0, 0, 0});
	list.Paint(canvas);
	canvas.Finish();
	const std::vector<PixelArea> changed = canvas.TakeChanged();
	if (changed.empty())
		return;
	PixelArea all = changed[0];
	for (const PixelArea &area : changed)
		all = Around(all, area);
	texture.Image()->Change(all.top, all.bottom - all.top) = canvas.Target();
}

void FieldText<RenderTexture>::Read(RenderTexture &field, std::string_view text, FieldReader &)
{
	Vec2 size;
	ReadNumbers(text, &size.x, 2);
	field = RenderTexture(int(size.x), int(size.y));
}
