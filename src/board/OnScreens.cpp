#include "board/OnScreens.h"

#include "board/TileMapEditorManager.h"
#include "engine/Camera.h"
#include "windows/HomeScreen.h"

Vec3 OnScreens(Vec3 boardPosition)
{
	const Ref<TileMapEditorManager> board = TileMapEditorManager::instance;
	const Ref<Camera> eye = board ? board->EditCamera() : nullptr;
	return eye ? homeScreen::PlaceOfPixel(eye->WorldToScreen(boardPosition)) : Vec3(0);
}
