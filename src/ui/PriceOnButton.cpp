#include "ui/PriceOnButton.h"

#include "config/TextOf.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

namespace {
constexpr float FigureGap = 12;
constexpr int FreeText = 505;

void MoveTo(Object &object, float x)
{
	Vec3 place = object.LocalPosition();
	place.x = x;
	object.SetLocalPosition(place);
}
}

void ShowPrice(Sprite &picture, Label &label, int price)
{
	picture.GetObject().SetActive(price > 0);
	label.SetText(price > 0 ? ToText(price) : TextOf(FreeText));
	MoveTo(label.GetObject(), price > 0 ? (picture.Width() + FigureGap) / 2 : 0);
	MoveTo(picture.GetObject(), -(label.Width() + FigureGap) / 2);
}
