#include "tilemap/OrientedBlock.h"

DESCRIBE(OrientedBlock, m_blockID, m_blockSizeX, m_blockSizeY, Centre_Alone)
