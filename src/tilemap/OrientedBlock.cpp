#include "tilemap/OrientedBlock.h"

DESCRIBE(OrientedBlock, m_blockID, m_blockSizeX, m_blockSizeY, Centre_Alone, m_RequireTreatPoint, m_UnlockLevel,
	m_UnlockRequireMagicStick, m_UnlockBlockId)
