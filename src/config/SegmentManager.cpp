#include "config/SegmentManager.h"

void SegmentManager::Initlize()
{
	mSegmentDic.Load();
}

void TeamSegmentManager::Initlize()
{
	mTeamSegmentDic.Load();
}
