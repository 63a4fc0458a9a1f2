#include "tilemap/QuilletMapBoundObject.h"

#include "tilemap/Block.h"
#include "tilemap/BlockSurroundings.h"

DESCRIBE(QuilletMapBoundObject, parentMap, destroyWhenStreaming)

void QuilletMapBoundObject::BindToMap(const Ref<BlockSurroundings> &map, Block &block)
{
	parentMap = map;
	parentBlock = block;
	OnBindToMap();
}
