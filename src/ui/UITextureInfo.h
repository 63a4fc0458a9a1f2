#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <string>
#include <string_view>

class Picture;

// What a picture shows, as far as it decides about its folder.
enum class enTextureType { ITEM, TANK, GOLD, DIAMOND, MONEY, EQUIP };

// A picture on the screens that code chooses: an item or a window's background by its name, or an element of the board
// by its number. It sits on a widget of its own and keeps to the area that the template gives it.
//
//     mTextureInfo->SetDisplay(item->mSmallArtID);
//     mTextureInfo->SetDisplay(elementID);
class UITextureInfo : public Component {
public:
	// An element as it looks on the board. One that moves lives here as a copy, which is answered; otherwise none.
	// Activities may have dressed it up; without one given it is that of the map on the screen.
	Ref<Object> SetDisplay(int iElementID, int iActivityTimeId = -1, bool isShowEffect = true);
	// A texture. It stays as it was when there is none of that name.
	void SetDisplay(std::string_view textureName, std::string_view textureAlpha = {});
	// The same in its own size, times the scale.
	void SetDisplay(std::string_view textureName, float fScale);

	// 0 is the texture's own size.
	void SetSize(float x, float y);
	// As large as fits into an area, in its own proportions.
	void SetSizeByRatio(float x, float y);

	void SetDisabledColor();
	// An element that moves is filled with the colour, as far as the phase says.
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
