#pragma once

#include "engine/draw/Texture.h"

#include <memory>

class DrawList;

// A picture that a camera paints in place of the screen (see Camera::target), for others to show. Copies of this handle
// share it. A template gives its width and height in pixels.
class RenderTexture {
public:
	RenderTexture() = default;
	RenderTexture(int width, int height);

	explicit operator bool() const { return mContent != nullptr; }
	// Returns another, empty picture of the same size.
	RenderTexture Copy() const;
	Texture GetTexture() const;
	void Paint(DrawList &list) const;

private:
	struct Content;
	std::shared_ptr<Content> mContent;
};

template <>
struct FieldText<RenderTexture> {
	static void Read(RenderTexture &field, std::string_view text, FieldReader &);
};
