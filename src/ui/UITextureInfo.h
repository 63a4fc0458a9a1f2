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
	// Shows an element as it looks on the board. For one that moves, a live copy is made and returned; otherwise none.
	// Its skin is that of the given activity, or else of the festival that runs now.
	Ref<Object> SetDisplay(int iElementID, int iActivityTimeId = -1, bool isShowEffect = true);
	// Shows a texture. If there is none of that name, the picture stays as it was.
	void SetDisplay(std::string_view textureName, std::string_view textureAlpha = {});
	// The same in its own size, times the scale.
	void SetDisplay(std::string_view textureName, float fScale);

	// 0 is the texture's own size.
	void SetSize(float x, float y);
	// As large as fits into an area, in its own proportions.
	void SetSizeByRatio(float x, float y);

	void SetDisabledColor();
	// Fills an element that moves with the colour; `fFillPhase` says how strongly.
	void SetColor(Color color, float fFillPhase);

	// The folder in which pictures of a kind lie.
	std::string GetPath(enTextureType type) const;

private:
	Picture &GetPicture();
	void FitToArea(Object &live);
	void Tint(Color color, Color fill, float fFillPhase);

	std::string mLocalPath = "Texture/"; // filled in by the template

	Vec2 mArea{0}; // of the template
	Ref<Object> mSkeldaAnimation;

	DESCRIBED(UITextureInfo, Component)
};
