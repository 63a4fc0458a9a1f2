#include "board/OnScreens.h"

#include "board/BoardView.h"
#include "engine/Camera.h"
#include "windows/HomeScreen.h"

Vec3 OnScreens(Vec3 boardPosition)
{
	const Ref<Camera> eye = boardView::Eye();
	return eye ? homeScreen::PlaceOfPixel(eye->WorldToScreen(boardPosition)) : Vec3(0);
}

Vec3 BelowScreens(Vec3 place)
{
	const Ref<Camera> eye = boardView::Eye();
	return eye ? eye->ScreenToRay(Vec2(homeScreen::PixelOf(place))).OnGround().value_or(Vec3(0)) : Vec3(0);
}
