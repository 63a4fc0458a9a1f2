#include "board/TileMapEditorManager.h"

DESCRIBE(TileMapEditorManager)
