#include "tilemap/QuilletMapBoundObject.h"

#include "tilemap/Block.h"
#include "tilemap/BlockMap.h"

DESCRIBE(QuilletMapBoundObject)

void QuilletMapBoundObject::BindToMap(const Ref<BlockMap> &map, Block &block)
{
	parentMap = map;
	parentBlock = block;
	OnBindToMap();
}
