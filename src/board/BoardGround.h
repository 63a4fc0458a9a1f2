#pragma once

#include "engine/MeshRenderer.h"

#include <map>
#include <optional>
#include <string>

// The ground of a board. From afar it is one picture; where the player looks closely it is laid out in finer pieces, so
// that it is as sharp as what stands on it. One piece is unpacked each frame, the nearest to the middle first, and
// pieces out of sight are dropped: all of them together would take 130 MB.
class BoardGround : public MeshRenderer {
public:
	static constexpr int PieceCells = 5; // along each side
	static constexpr int NearCell = 128; // pixels that a cell has in the pictures of the pieces
	// Returns the name of a piece's picture. Columns and rows count from the upper left corner.
	static std::string PieceName(std::string_view ground, int column, int row);

protected:
	void OnDraw(const DrawContext &context) override;

private:
	struct Piece {
		int column, row;
		auto operator<=>(const Piece &) const = default;
	};
	Rect AreaOf(Piece piece) const;
	void Unpack(Piece piece);

	std::map<Piece, Texture> mNear;

	DESCRIBED(BoardGround, MeshRenderer)
};
