#include "engine/draw/GpuCanvas.h"

#include "engine/Log.h"
#include "engine/draw/TextureImage.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <string_view>

struct GpuCanvas::Vertex {
	SDL_FPoint place;
	SDL_Color factor;
	SDL_FPoint texel;
};

namespace {

// Returns the blend mode that lays a picture with premultiplied alpha over what is there.
SDL_BlendMode LayOver()
{
	return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
		SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

// A picture on the graphics card.
struct CardTexture : UploadedTexture {
	CardTexture(const std::shared_ptr<SDL_Renderer> &renderer, const TextureImage &image)
		: renderer(renderer), texture(SDL_CreateTexture(renderer.get(), SDL_PIXELFORMAT_ARGB8888,
								  SDL_TEXTUREACCESS_STATIC, image.width, image.height))
	{
		if (!texture) {
			LogWarning("The picture \"" + image.name + "\" does not fit on the graphics card: " + SDL_GetError());
			return;
		}
		SDL_SetTextureBlendMode(texture, LayOver());
		SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
	}
	~CardTexture() override
	{
		if (!renderer.expired()) // otherwise the renderer has destroyed its textures itself
			SDL_DestroyTexture(texture);
	}

	std::weak_ptr<SDL_Renderer> renderer;
	SDL_Texture *texture;
};

SDL_Texture *Upload(const std::shared_ptr<SDL_Renderer> &renderer, TextureImage &image)
{
	auto *uploaded = static_cast<CardTexture *>(image.uploaded.get());
	if (!uploaded || uploaded->renderer.lock() != renderer) {
		auto made = std::make_unique<CardTexture>(renderer, image);
		uploaded = made.get();
		image.uploaded = std::move(made);
		image.firstChanged = 0;
		image.endOfChanged = image.height;
	}
	if (image.firstChanged < image.endOfChanged && uploaded->texture) {
		const SDL_Rect rows{0, image.firstChanged, image.width, image.endOfChanged - image.firstChanged};
		const Pixels &pixels = image.Get();
		SDL_UpdateTexture(uploaded->texture, &rows, &pixels.data[std::size_t(rows.y) * image.width], image.width * 4);
		image.firstChanged = image.endOfChanged = 0;
	}
	return uploaded->texture;
}

}

bool GpuCanvas::CanUse(SDL_Renderer *renderer)
{
	SDL_RendererInfo info;
	if (SDL_GetRendererInfo(renderer, &info) != 0 || !(info.flags & SDL_RENDERER_ACCELERATED) ||
		!(info.flags & SDL_RENDERER_TARGETTEXTURE))
		return false;
	using GetString = const unsigned char *(*)(unsigned);
	constexpr unsigned glRenderer = 0x1F01;
	auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
	const auto *name = getString ? reinterpret_cast<const char *>(getString(glRenderer)) : nullptr;
	if (!name)
		return true;
	for (std::string_view pretender : {"llvmpipe", "softpipe", "Software Rasterizer", "SWR"})
		if (std::string_view(name).find(pretender) != std::string_view::npos)
			return false;
	return true;
}

GpuCanvas::GpuCanvas(std::shared_ptr<SDL_Renderer> renderer) : mRenderer(std::move(renderer)) {}

GpuCanvas::~GpuCanvas()
{
	if (mTarget)
		SDL_DestroyTexture(mTarget);
}

void GpuCanvas::Begin(int width, int height, Color background)
{
	if (width != mWidth || height != mHeight) {
		if (mTarget)
			SDL_DestroyTexture(mTarget);
		mTarget = SDL_CreateTexture(mRenderer.get(), SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, width, height);
		mHoldsAll = mHoldsAll && mTarget;
		mWidth = width;
		mHeight = height;
	}
	SDL_SetRenderTarget(mRenderer.get(), mTarget);
	auto part = [](float value) { return Uint8(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
	SDL_SetRenderDrawColor(mRenderer.get(), part(background.r), part(background.g), part(background.b), 255);
	SDL_RenderSetClipRect(mRenderer.get(), nullptr);
	SDL_RenderClear(mRenderer.get());
}

void GpuCanvas::Paint(const Quad *quads, int count, const Rect &clip)
{
	const PixelArea area = PixelsIn(clip, mHeight);
	for (const Quad *quad = quads; quad != quads + count; quad++) {
		TextureImage &image = ImageForSizeOf(*quad);
		if (&image != mImage || area != mClip) {
			Flush();
			mImage = &image;
			mClip = area;
		}
		auto part = [](float value) { return Uint8(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
		const SDL_Color factor{part(quad->factor.r), part(quad->factor.g), part(quad->factor.b), part(quad->factor.a)};
		const Rect &texels = quad->part;
		const int first = int(mVertices.size());
		const SDL_FPoint corners[4] = {{texels.left, 1 - texels.bottom}, {texels.right, 1 - texels.bottom},
			{texels.right, 1 - texels.top}, {texels.left, 1 - texels.top}};
		for (int i = 0; i < 4; i++)
			mVertices.push_back({{quad->corners[i].x, mHeight - quad->corners[i].y}, factor, corners[i]});
		for (int i : {0, 1, 2, 0, 2, 3})
			mIndices.push_back(first + i);
	}
}

void GpuCanvas::Flush()
{
	if (mVertices.empty())
		return;
	const SDL_Rect clip{mClip.left, mClip.top, mClip.right - mClip.left, mClip.bottom - mClip.top};
	SDL_Texture *texture = Upload(mRenderer, *mImage);
	mHoldsAll = mHoldsAll && texture;
	if (texture && !mClip.Empty()) {
		SDL_RenderSetClipRect(mRenderer.get(), &clip);
		SDL_RenderGeometryRaw(mRenderer.get(), texture, &mVertices[0].place.x, sizeof(Vertex), &mVertices[0].factor,
			sizeof(Vertex), &mVertices[0].texel.x, sizeof(Vertex), int(mVertices.size()), mIndices.data(),
			int(mIndices.size()), sizeof(int));
	}
	mVertices.clear();
	mIndices.clear();
}

SDL_Texture *GpuCanvas::Finish()
{
	Flush();
	mImage = nullptr;
	SDL_RenderSetClipRect(mRenderer.get(), nullptr);
	return mTarget;
}

Pixels GpuCanvas::Read()
{
	Pixels pixels{mWidth, mHeight, std::vector<std::uint32_t>(std::size_t(mWidth) * mHeight)};
	SDL_SetRenderTarget(mRenderer.get(), Finish());
	if (SDL_RenderReadPixels(mRenderer.get(), nullptr, SDL_PIXELFORMAT_ARGB8888, pixels.data.data(), mWidth * 4) != 0)
		LogWarning(std::string("The picture cannot be read back from the graphics card: ") + SDL_GetError());
	for (std::uint32_t &pixel : pixels.data)
		pixel |= 0xFF000000;
	return pixels;
}
