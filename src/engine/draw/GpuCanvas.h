#pragma once

#include "engine/draw/Canvas.h"

#include <memory>
#include <vector>

struct SDL_Renderer;
struct SDL_Texture;

// Paints with the graphics card. The picture stays on the card until the next one begins, so that the window can show
// it again and a copy can be saved.
class GpuCanvas : public Canvas {
public:
	// Whether the renderer uses a graphics card. SoftwareCanvas is faster than a renderer that only imitates one.
	static bool CanUse(SDL_Renderer *renderer);

	explicit GpuCanvas(std::shared_ptr<SDL_Renderer> renderer);
	~GpuCanvas() override;

	void Begin(int width, int height, Color background) override;
	void Paint(const Quad *quads, int count, const Rect &clip) override;
	Pixels Read() override;

	// Ends the picture, and returns it for the window.
	SDL_Texture *Finish();

	// Whether the card has taken all pictures so far. An old one refuses large pictures, and any can run out of
	// memory.
	bool HoldsAll() const { return mHoldsAll; }

private:
	struct Vertex;
	void Flush();

	std::shared_ptr<SDL_Renderer> mRenderer;
	SDL_Texture *mTarget = nullptr;
	int mWidth = 0;
	int mHeight = 0;
	bool mHoldsAll = true;

	// The quads that are painted together next: neighbours in the order of drawing with the same picture and clip
	// rectangle.
	TextureImage *mImage = nullptr;
	PixelArea mClip;
	std::vector<Vertex> mVertices;
	std::vector<int> mIndices;
};
