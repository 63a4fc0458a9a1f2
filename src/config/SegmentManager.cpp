#include "config/SegmentManager.h"

#include "config/TableOwnerMaking.h"

template class TableOwner<SegmentManager>;
template class TableOwner<TeamSegmentManager>;

void SegmentManager::Initlize()
{
	mSegmentDic.Load();
}

void TeamSegmentManager::Initlize()
{
	mTeamSegmentDic.Load();
}
