#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <string>
#include <string_view>

class Picture;

// What a picture shows. Its folder follows from that.
enum class enTextureType { ITEM, TANK, GOLD, DIAMOND, MONEY, EQUIP };

// A picture on the screens that code chooses: an item or a window's background by its name, or an element of the board
// by its number. It sits on a widget of its own and keeps to the area that the template gives it.
//
//     mTextureInfo->SetDisplay(item->mSmallArtID);
//     mTextureInfo->SetDisplay(elementID);
class UITextureInfo : public Component {
public:
	// Shows an element as it looks on the board. For an element that moves, makes and returns a live copy; otherwise
	// returns null. The element's skin is that of the given activity, or else of the festival that runs now.
	Ref<Object> SetDisplay(int iElementID, int iActivityTimeId = -1, bool isShowEffect = true);
	// Shows a texture. If no texture has that name, the picture stays as it was.
	void SetDisplay(std::string_view textureName, std::string_view textureAlpha = {});
	// Shows a texture in its own size, times the scale.
	void SetDisplay(std::string_view textureName, float fScale);

	// Sets the size of the picture; 0 is the texture's own size.
	void SetSize(float x, float y);
	// Makes the picture as large as fits into an area, in the texture's proportions.
	void SetSizeByRatio(float x, float y);

	void SetDisabledColor();
	// Tints the picture. An element that moves is filled with the colour; `fFillPhase` says how strongly.
	void SetColor(Color color, float fFillPhase);

	// Returns the folder in which pictures of a kind lie.
	std::string GetPath(enTextureType type) const;

private:
	Picture &GetPicture();
	void FitToArea(Object &live);
	void Tint(Color color, Color fill, float fFillPhase);

	std::string mLocalPath = "Texture/"; // filled in by the template

	Vec2 mArea{0}; // the size that the template gives the picture
	Ref<Object> mSkeldaAnimation;

	DESCRIBED(UITextureInfo, Component)
};
